using System.Collections;
using Engine;
using Engine.Inputs;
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
    const char ByteOrderMark = '\uFEFF';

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
            (Script, "local settings =", "local settings = =", @"settings\.lua: line \d+: unexpected symbol"),
            ("packages/lua/Main.lua", "function Main()", "function Main(", @"Main\.lua: line \d+:"),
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

    [Fact]
    public void A_slip_in_a_running_script_opens_a_box_that_names_it_unless_the_game_is_released()
    {
        Allow("attempt to");
        WriteContent(Script, Original(Script).Replace("toggle(ConfigType.MusicOn)", "missing.field()", StringComparison.Ordinal));
        StartSampleServer();
        WalkAll(Road.Start(), Road.Go(Place.Settings));
        foreach (var isReleased in (bool[])[false, true])
        {
            Client.App.Const.IS_RELEASE = isReleased;
            WalkAll(Steps.Press("Settings", "frame/game/btn_music"), UntilBox(), Steps.Pause(0.2));
            Assert.Equal(!isReleased, Sight.Texts().Any(text => text.Content.Contains("settings:", StringComparison.Ordinal)));
            Client.App.Const.IS_RELEASE = false;
            WalkAll(Road.Home(), Road.Go(Place.Settings));
        }

        // A listener fails by itself, and the others go on.
        WriteContent(Script, Original(Script));
        Edit("packages/lua/top_bar.lua", "local function show_resources(player)", "local function show_resources(player) missing.field()");
        WalkAll(Steps.Press("Settings", "frame/game/btn_reload"), UntilBox(), Steps.Pause(0.2));
        Assert.Contains(Sight.Texts(), text => text.Content.Contains("top_bar:", StringComparison.Ordinal));
    }

    [Fact]
    public void A_battle_that_an_error_keeps_from_loading_ends_in_a_box()
    {
        Allow("cards/field");
        StartSampleServer();
        Walk(Road.Start());
        Client.App.Const.IS_RELEASE = true;
        Sight.Ask("table.insert(require('shared.team').heroes(), 5)");          // the field has no sixth place
        Sight.Ask("require('cards').start(function() end)");
        WalkAll(UntilBox(), Road.Home());
    }

    [Fact]
    public void After_a_reload_no_static_field_holds_what_is_gone()
    {
        StartSampleServer();
        var before = Dead();                                // earlier tests may have left something in the engine
        WalkAll(Road.Start(), Road.Go(Place.Mail));
        var list = Sight.PointOf(Sight.Part("Mail", "frame/list")!);
        Input.Post(InputEvent.Mouse(InputKind.Move, list.X, list.Y));
        Input.Post(InputEvent.Mouse(InputKind.Wheel, 0, -1));
        WalkAll(Road.Go(Place.Heroes), Road.Go(Place.World), Road.Go(Place.MiniGame));
        for (var reload = 0; reload < 2; reload++)          // the second one leaves the town
        {
            Client.App.MsgManager.Broadcast("system:reload");
            WalkAll(Steps.Until(static () => Sight.Part("Loading") != null, "the reload began"), Road.Home());
            Assert.Equal("", string.Join("\n", Dead().Except(before)));
        }

        static List<string> Dead() => HeldByStatics.Dead(typeof(Client.App.Statics).Assembly, typeof(Host).Assembly);
    }

    static IEnumerator UntilBox() => Steps.Until(() => Sight.CanPress(Road.ErrorButton), "a box tells the mistake");

    static string Original(string file) => File.ReadAllText(Path.Combine(Folders.Content, file));

    /// <summary>
    /// Lays a copy of the game's file over it, in which the first occurrence of a text is replaced. It has a byte-order mark, as some
    /// editors write it.
    /// </summary>
    void Edit(string file, string from, string to)
    {
        var text = Original(file);
        var at = text.IndexOf(from, StringComparison.Ordinal);
        WriteContent(file, ByteOrderMark + text[..at] + to + text[(at + from.Length)..]);
    }
}
