using Client.Story.Graph;
using Client.Tests.Fight.Core;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;
using Xunit;
using ZorvGame;

namespace Client.Tests.Story;

public sealed class StoryBattleTests : FightTest
{
    [Fact]
    public void A_fight_node_starts_a_real_battle_and_leads_on_at_its_end()
    {
        Allow("label_font");
        SpriteAtlas.Bringer = static (_, _) => { };
        StartFightGame();
        using var stage = new StoryStage();
        stage.WriteGraph("tale", "s StartNode > fight; fight FightGameNode { 'mapId': 1 } > end; end EndNode");
        stage.Play("tale");
        PlayUntil(() => CMapMgr.Get() is { m_sceneId: 1 } && SceneMgr.Instance.IsLoaded());
        Assert.Equal("fight", StoryStage.Running);

        GameShotMgr.Instance.JumpToEnd();
        PlayUntil(() => stage.Completions == 1);
        Assert.Equal("fight", stage.Order);
    }

    [Fact]
    public void The_switcher_shows_the_fight_games_objects_only_during_its_battle()
    {
        StartFightGame();
        var shadows = new SceneObject("fastshadow");
        new SceneObject("switch").Add<SwitchGameMgr>();
        Frame();
        Assert.False(shadows.Active);

        Input.Post(InputEvent.Keys(InputKind.KeyDown, Key.H));
        PlayUntil(() => CMapMgr.Get() is { m_sceneId: 1 } && SceneMgr.Instance.IsLoaded());
        Assert.True(shadows.Active);
        GameShotMgr.Instance.JumpToEnd();
        PlayUntil(() => !shadows.Active);
    }
}
