using Client.App;
using Client.UI.Framework;
using Engine.Scenes;
using Xunit;
using ZorvGame;

namespace Fight.Tests.Cards;

public sealed class CardReloadTests : LoggedInTest
{
    [Fact]
    public void A_reload_takes_the_showcase_and_the_black_mask_down_and_frees_the_formations_places()
    {
        LogIn();
        Lua("require('shared.windows').open(require('heroes'))");
        PlayUntil(() => HeroPhotoMgr.Instance.curPhoto?.m_boneEnt != null);
        Reload();
        Assert.DoesNotContain(Scene.Roots, root => root.Name.StartsWith("photo_", StringComparison.Ordinal));
        Assert.Empty(HeroPhotoMgr.Instance.m_listPohot);

        LayoutMgr.Instance.OpenPanel(LogicModuleIndex.eLM_PanelGetHero);
        Reload();
        Assert.True(CameraMgr.Instance.m_cam.Enabled);

        OpenFormation();
        Lua("require('cards').btn_fight()");            // starts a fade to black
        Reload();
        Assert.Equal((0u, false), (EntityMgr.Instance.GetEntitysNum(), GUIMgr.ms_UIRoot!.Find("VideoMask")!.SceneObject.Active));
        OpenFormation();

        Lua("require('cards').btn_fight()");
        PlayUntil(static () => CGlobalCommonMgr.startMsg != null);          // the battle has its models, but hasn't begun
        Reload();
        Assert.Equal(0u, EntityMgr.Instance.GetEntitysNum());
    }

    static void OpenFormation()
    {
        Lua("require('cards').start()");
        PlayUntil(() => ZVUIManager.GetViewTrans("Cards") != null);
    }

    static void Reload()
    {
        MsgManager.Broadcast("system:reload");
        PlayUntil(() => ZVUIManager.GetViewTrans("TopBar") == null);
        PlayUntil(() => ZVUIManager.GetViewTrans("TopBar") != null
            && ZVUIManager.GetViewTrans("Loading") is not { SceneObject.ActiveInHierarchy: true } && !ClientInit.IsLoading);
    }
}
