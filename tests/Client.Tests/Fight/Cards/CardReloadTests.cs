/*
 * Reloads the running client through the message bus, once with a hero showcase open and once with
 * the formation open, and checks that neither leaves objects behind. The test drives the windows
 * by Lua and waits on the view manager.
 */
using Client.App;
using Client.UI.Framework;
using Engine.Scenes;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Cards;

public sealed class CardReloadTests : LoggedInTest
{
    [Fact]
    public void A_reload_takes_the_showcase_down_and_frees_the_formations_places()
    {
        LogIn();
        Lua("require('shared.windows').open(require('heroes'))");
        PlayUntil(() => HeroPhotoMgr.Instance.curPhoto?.m_boneEnt != null);
        Reload();
        Assert.DoesNotContain(Scene.Roots, root => root.Name.StartsWith("photo_", StringComparison.Ordinal));
        Assert.Empty(HeroPhotoMgr.Instance.m_listPohot);

        OpenFormation();
        Reload();
        Assert.Equal(0u, EntityMgr.Instance.GetEntitysNum());
        // Opening once more after the reload proves that the places were freed.
        OpenFormation();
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
        // The bar has to vanish first, or this wait would accept the old one.
        PlayUntil(() => ZVUIManager.GetViewTrans("TopBar") != null && ZVUIManager.GetViewTrans("Loading") is not { SceneObject.ActiveInHierarchy: true } && !ClientInit.IsLoading);
    }
}
