using Engine.Inputs;
using Engine.Objects;
using Engine.Scenes;
using ZorvGame;

namespace Client.Story.Graph;

/// <summary>
/// For scenes that mix story and battle: shows the fight game's objects during a battle that it starts. The key H starts map 1.
/// </summary>
sealed class SwitchGameMgr : Behaviour
{
    static SwitchGameMgr? instance;

    SceneObject?[] FightGameObjects = [];

    /// <summary>Null until one has had its first step.</summary>
    public static SwitchGameMgr? GetInstance() => instance.OrNull();

    public void PlayFightGame(int mapId)
    {
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartGame, new StartGamePara(mapId));
        Show(true);
    }

    /// <summary>Subscribes again, because a reload clears the fight game's bus.</summary>
    public void OnReload() => FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.GameOver, OnFightGameEnd);

    protected override void FirstStep()
    {
        instance = this;
        SceneObject.SurvivesSceneSwitch = true;
        OnReload();
        FightGameObjects = [Scene.Find("Game/CameraRoot"), Scene.Find("fastshadow")];
        Show(false);
    }

    protected override void Step()
    {
        if (Input.KeyDown(Key.H)) PlayFightGame(1);
    }

    protected override void OnDestroy() => FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.GameOver, OnFightGameEnd);

    void OnFightGameEnd(object? _) => Show(false);

    void Show(bool show)
    {
        foreach (var item in FightGameObjects)
            if (item != null) item.Active = show;
    }
}
