/*
 * Starts a fight through an editor component instead of the usual game flow, once as skill editor
 * and once as shot editor. Configuration is loaded first, then the client and the editor are
 * added, and the test plays until the only hero stands ready.
 */
using Client.App;
using Client.Data;
using Client.Resources.Pools;
using Client.UI.Framework;
using Engine.Objects;
using Testing;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Core;

public sealed class EditorHostTests : Headless
{
    [Theory]
    [InlineData(false), InlineData(true)]
    public void An_editor_opens_the_default_stage_with_one_hero_and_no_wave(bool isSkillEditor)
    {
        StartSampleServer();
        UpdateAssets();
        ResMgr.Init();
        ZVUIManager.Init(null);
        FightGameLoading.LoadConfigByStaticFile();
        BinDatabase.LoginOver = true;
        Const.IS_DOWNLOAD_FINISH = true;
        var mapsLoaded = 0;
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.EditClient_OnMapLoaded, _ => mapsLoaded++);
        new SceneObject("FightGame").Add<ZorvGame.Client>();
        // The holder stays inactive until the editor type is set, so that the editor can't begin
        // with a default type.
        var holder = new SceneObject("editor") { Active = false };
        var editor = holder.Add<EditClient>();
        editor.m_EditorType = isSkillEditor ? EditorType.SkillEditor : EditorType.GameShotEditor;
        holder.Active = true;

        PlayUntil(() => editor.Procedure == ProcedureType.Combat && CPlayerMgr.GetMaster()?.m_mtBase?.GetEnt(0)?.IsInited() == true);
        // Sixty frames of 0.1 seconds give a wave six seconds in which it could wrongly appear.
        Frames(60, 0.1);
        Assert.Equal((1, 3, 0, false),
            (mapsLoaded, Assert.Single(CPlayerMgr.All()).GetHeroID(), CMonsterMgr.All().Count, CMapMgr.Get()!.IsLevelOver));
        // Only the skill editor turns on the server's test mode; the controls show in both.
        Assert.Equal((isSkillEditor, true), (GameServerManager.Instance.IsTestMode, BattleControlModule.Current!.IsShow()));
    }
}
