using System.Collections;
using Engine;
using Samples;
using Xunit;

namespace Game.Tests;

/// <summary>A script writer edits the content while the game runs, and reloads.</summary>
public sealed class RoundTripTests : GameTest
{
    const string Script = "packages/lua/settings.lua";
    const string Template = "packages/ui/ui/view/settings_uiwindow.bundle/Settings_uiwindow.template.json";
    const string Texts = "packages/static_files/texts_english.static.json";
    const string Table = "fight/tables/CsvMonsterCfg.csv";

    [Fact]
    public void A_reload_shows_each_change_or_names_the_mistake_and_the_next_one_recovers()
    {
        WriteContent(Script, Original(Script));
        StartSampleServer();
        WalkAll(Road.Start(), Road.Go(Place.Settings));

        Edit(Script, "texts.get(GUEST)", "'A changed script'");
        Edit(Texts, "\"Music\"", "\"A changed text\"");
        Edit(Template, "\"name\": \"btn_sound\"", "\"name\": \"btn_renamed\"");
        WalkAll(TownSteps.ReloadBy("btn_reload"), Road.Go(Place.Settings));
        Assert.Superset(new HashSet<string> { "A changed script", "A changed text" },
            Sight.Texts().Select(text => text.Content).ToHashSet());
        Assert.NotNull(Sight.Part("Settings", "frame/game/btn_renamed"));

        (string File, string Good, string Bad, string Told)[] mistakes =
        [
            (Script, "local settings =", "local settings = =", @"settings:\d+: unexpected symbol"),
            ("packages/lua/Main.lua", "function Main()", "function Main(", @"Main:\d+:"),
            ("packages/lua/top_bar.lua", "ZVUINew.SetImg(", "ZVUINew.SetImage(", @"top_bar:\d+:.*SetImage"),
            (Template, "\"SizeDelta\"", "\"SizeDelt\"", @"Settings_uiwindow.*SizeDelt"),
            (Texts, "\"Music\",", "\"Music\"", @"texts_english.*[Ll]ine"),
            (Table, "\n", "\nx", @"CsvMonsterCfg\.csv.*2"),
        ];
        foreach (var error in (string[])["init failed", "settings", "Main", "top_bar", "ret code:2"]) Allow(error);
        List<(string Told, string Shown)> boxes = [];
        foreach (var (file, good, bad, told) in mistakes)
        {
            Edit(file, good, bad);
            WalkAll(Steps.Press("Settings", "frame/game/btn_reload"), UntilBox(), Steps.Pause(0.2));
            boxes.Add((told, string.Join(' ', Sight.Texts().Select(text => text.Content))));
            WriteContent(file, Original(file));
            WalkAll(Road.Home(), Road.Go(Place.Settings));
        }
        Assert.All(boxes, box => Assert.Matches(box.Told, box.Shown));
    }

    static IEnumerator UntilBox() => Steps.Until(() => Sight.CanPress(Road.ErrorButton), "a box tells the mistake");

    static string Original(string file) => File.ReadAllText(Path.Combine(Folders.Content, file));

    /// <summary>Lays a copy of the game's file over it, in which the first occurrence of a text is replaced.</summary>
    void Edit(string file, string from, string to)
    {
        var text = Original(file);
        var at = text.IndexOf(from, StringComparison.Ordinal);
        WriteContent(file, text[..at] + to + text[(at + from.Length)..]);
    }
}
