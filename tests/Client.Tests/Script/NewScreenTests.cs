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
    const string Script = "packages/lua/tavern.lua", Template = "packages/ui/ui/view/tavern_uiwindow.bundle/Tavern_uiwindow.template.json";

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
        var page = File.ReadAllText(Path.Combine(Folders.Content, "README.md"));
        var guide = Regex.Matches(page, "```[a-z]+\n(.*?)```", RegexOptions.Singleline);
        var files = new Dictionary<string, string> { [Template] = guide[0].Groups[1].Value, [Script] = guide[1].Groups[1].Value };
        foreach (var (file, text) in files) WriteContent(file, text);
        AddTo("packages/lua/game.lua", "SCREENS", "tavern");
        var button = $"[{AddTo("packages/lua/top_bar.lua", "ORDER", "Tavern")}]btn_screen";
        var server = StartSampleServer(log: static _ => { });
        Launch.Prepare(server.GameAddress, server.WebAddress, server.Assets.ShippedFolder);
        ConfigUtil.Init();
        ConfigUtil.ModifyField(ConfigType.PrivacyNotify, new JSONObject(true));
        Scene.Open("start");
        foreach (var (file, old, text, told) in slips)
        {
            WriteContent(file, files[file].Replace(old, text, StringComparison.Ordinal));
            ZVUINew.Reload();
            PlayUntil(() => IsToldAfterPress(told, button));
            WriteContent(file, files[file]);
        }
    }

    /// <summary>Gives a script's list this name, unless the content has it already, and returns its place there.</summary>
    int AddTo(string script, string list, string name)
    {
        var text = File.ReadAllText(Path.Combine(Folders.Content, script));
        var names = Regex.Match(text, $"local {list} = {{ (.*?) }}").Groups[1];
        Assert.True(names.Success, $"{script} has no list {list}");
        var entries = names.Value.Split(", ").ToList();
        if (!entries.Contains($"\"{name}\"")) entries.Add($"\"{name}\"");
        WriteContent(script, text.Remove(names.Index, names.Length).Insert(names.Index, string.Join(", ", entries)));
        return 1 + entries.IndexOf($"\"{name}\"");
    }

    /// <summary>Some mistakes show at the start, and the others as soon as the player opens the screen.</summary>
    static bool IsToldAfterPress(string mistake, string button)
    {
        if (Shown("TopBar", button) != null && Shown("Error", "error_desc") == null) Click("TopBar", button);
        return TextOf("Error", "error_desc").Contains(mistake, StringComparison.Ordinal);
    }
}
