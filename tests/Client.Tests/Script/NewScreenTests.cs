using System.Text.RegularExpressions;
using Client.App;
using Client.Common.Json;
using Client.Tests.App;
using Client.UI.Facade;
using Engine;
using Engine.Scenes;
using Xunit;

namespace Client.Tests.Script;

/// <summary>Makes the screen of content/README.md, as it is written there, and then slips.</summary>
public sealed class NewScreenTests : BoxTest
{
    const string Script = "packages/lua/tavern.lua", Game = "packages/lua/game.lua", Bar = "packages/lua/top_bar.lua";
    const string TavernButton = "[6]btn_screen";
    const string Template = "packages/ui/ui/view/tavern_uiwindow.bundle/Tavern_uiwindow.template.json";

    readonly Dictionary<string, string> _files;

    public NewScreenTests()
    {
        var page = File.ReadAllText(Path.Combine(Folders.Content, "README.md"));
        var guide = Regex.Matches(page, "```[a-z]+\n(.*?)```", RegexOptions.Singleline);
        _files = new()
        {
            [Template] = guide[0].Groups[1].Value,
            [Script] = guide[1].Groups[1].Value,
            [Game] = Edited(Game, "\"guide\" }", "\"guide\", \"tavern\" }"),
            [Bar] = Edited(Bar, "\"Heroes\" }", "\"Heroes\", \"Tavern\" }"),
        };
    }

    static string Edited(string file, string old, string text)
    {
        var before = File.ReadAllText(Path.Combine(Folders.Content, file));
        Assert.Contains(old, before, StringComparison.Ordinal);
        return before.Replace(old, text, StringComparison.Ordinal);
    }

    [Fact]
    public void Each_slip_is_told_with_its_file_and_what_was_expected()
    {
        (string File, string Old, string New, string Told)[] slips =
        [
            (Script, "return tavern\n", "", "tavern.lua returns nothing; its last line must be: return tavern"),
            (Script, "\"Dialog\"", "\"Dialgo\"", "tavern.lua: the layer of the screen Tavern is \"Dialgo\", but must be one of Closed"),
            (Script, "\"Tavern\"", "\"Tavrn\"", "tavern.lua: the screen's name is \"Tavrn\", which isn't in ORDER in top_bar.lua"),
            (Template, "Tavern_uiwindow", "Tavern", "template has the name \"Tavern\", but its screen in tavern.lua needs \"Tavern_ui"),
        ];
        Allow("tavern.lua");
        foreach (var (file, text) in _files) WriteContent(file, text);
        var server = StartSampleServer(log: static _ => { });
        Launch.Prepare(server.GameAddress, server.WebAddress, server.Assets.ShippedFolder);
        ConfigUtil.Init();
        ConfigUtil.ModifyField(ConfigType.PrivacyNotify, new JSONObject(true));
        Scene.Open("start");
        foreach (var (file, old, text, told) in slips)
        {
            WriteContent(file, _files[file].Replace(old, text, StringComparison.Ordinal));
            ZVUINew.Reload();
            PlayUntil(() => IsToldAfterPress(told));
            WriteContent(file, _files[file]);
        }
    }

    /// <summary>Some mistakes show at the start, and the others as soon as the player opens the screen.</summary>
    static bool IsToldAfterPress(string mistake)
    {
        if (Shown("TopBar", TavernButton) != null && Shown("Error", "error_desc") == null) Click("TopBar", TavernButton);
        return TextOf("Error", "error_desc").Contains(mistake, StringComparison.Ordinal);
    }
}
