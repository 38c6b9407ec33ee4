/*
 * Opens Mail and then Settings in one running sample, and checks each under a name with the
 * language and the screen's size. The language can be set only once the configuration is loaded,
 * and the top bar's badge and gold then tell that the server's data has arrived. Two languages on
 * the three sizes of the sealed classes make six runs and twelve pictures.
 */
using Client.App;
using Client.Common.Json;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine.Devices;
using Engine.UI.Texts;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

/// <summary>Mail and Settings on screens of three shapes, in both languages.</summary>
public abstract class MailSceneTests(int width, int height) : Drawn(width, height)
{
    [Theory]
    [InlineData("english", 0)]
    [InlineData("german", 1)]
    public void Nothing_overlaps_or_is_cut(string language, int id)
    {
        StartSampleServer("mail");
        Sample.Open("mail");
        PlayUntil(() => ConfigUtil.IsLoaded);
        ConfigUtil.ModifyField(ConfigType.LanguageId, new JSONObject(id));
        PlayUntil(() => Shown("TopBar", "[2]btn_screen/badge/label") == "5" && Shown("TopBar", "gold/label") != "");
        LuaManager.GameLua!.Run("require('city').hide()", "test");          // its people move
        // The buttons of other places.
        LuaManager.GameLua!.Run(
            "for n = 3, 5 do ZVUINew.SetActiveSelf(false, require('top_bar').root, '[' .. n .. ']btn_screen') end", "test");
        Frames(30);
        Check($"mail-{language}-{Screen.Width}x{Screen.Height}");

        LuaManager.GameLua!.Run("require('shared.windows').open(require 'settings')", "test");
        Frames(30);
        Check($"settings-{language}-{Screen.Width}x{Screen.Height}");
    }

    /// <summary>
    /// A path or text that isn't found reads as an empty string, so a wait can ask before the
    /// window is filled.
    /// </summary>
    static string Shown(string window, string path) => ZVUINew.GetTrans(ZVUIManager.GetViewTrans(window), path)?.Get<Text>()?.Content ?? "";
}

public sealed class DesignedMailSceneTests() : MailSceneTests(1334, 750);
public sealed class NarrowMailSceneTests() : MailSceneTests(1024, 768);
public sealed class WideMailSceneTests() : MailSceneTests(2400, 1080);
