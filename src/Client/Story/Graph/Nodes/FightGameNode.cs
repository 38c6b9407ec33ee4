using Engine.Objects;
using ZorvGame;

namespace Client.Story.Graph.Nodes;

/// <summary>Starts a battle and waits for its end. It takes no team and switches no scene.</summary>
sealed class FightGameNode : StoryBaseNode
{
    [Setting] public int mapId { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        Player.ShowAVProVideo(false);
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.GameOver, OnGameOver);
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartGame, new StartGamePara(mapId));
    }

    public override void StopListening()
    {
        base.StopListening();
        FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.GameOver, OnGameOver);
    }

    void OnGameOver(object? _) => OnFinish();
}
