using System.Collections;
using System.Numerics;
using Engine.Inputs;
using Samples;
using Xunit;

namespace Game.Tests;

/// <summary>Which clicks count when something new comes up between them.</summary>
public sealed class ClickTests : GameTest
{
    [Fact]
    public void Neither_a_notice_nor_an_answer_takes_a_click_away()
    {
        StartSampleServer();
        WalkAll(Road.Start(), Road.Go(Place.Settings));
        var music = Sight.PointOf(Sight.Part("Settings", "frame/game/btn_music")!);
        bool IsOn() => Sight.Ask("ConfigUtil.GetBoolField(ConfigType.MusicOn)") is true;
        ClickAfter(0, music);
        Assert.False(IsOn());
        Sight.Ask("require('shared.notice').show('Raiders are coming')");
        ClickAfter(0.5, music);
        Assert.True(IsOn());

        // The server answers a press of one button while the player holds another.
        ClickAfter(1, Sight.PointOf(Sight.Part("Settings", "frame/game/btn_sound")!));
        Input.Post(InputEvent.Mouse(InputKind.ButtonDown, music.X, music.Y));
        Frames(2);
        Sight.Ask("require('shared.requests').send('player_info', {}, { button = require('settings').root:Find('frame/game/btn_sound') })");
        Walk(Steps.Pause(0.2));
        Input.Post(InputEvent.Mouse(InputKind.ButtonUp, music.X, music.Y));
        Frames(2);
        Assert.False(IsOn());
    }

    [Fact]
    public void Whoever_clicks_a_story_to_its_end_doesnt_open_the_chest_by_that()
    {
        WriteContent("server/tables/story.json", """{ "chapter": 1, "reached": 6, "answers": {} }""");
        StartSampleServer();
        WalkAll(Road.Start(), Road.Go(Place.Story));
        var button = Sight.PointOf(Sight.Part("Story", "stage/btn_play")!);
        Walk(Road.Home());
        Sight.Ask("""
            (function()
                require('city').hide()
                require('shared.windows').hide_all()
                require('chapter.tale').play('Story/Feast', require('chapter').enter)
            end)()
            """);
        Walk(Steps.Until(() => Sight.Part("Story") != null, "the story ended", () => Steps.Tap(button)));
        ClickAfter(0.3, button);
        Assert.False(HasChest());
        ClickAfter(1, button);
        Assert.True(HasChest());

        static bool HasChest()
        {
            Walk(Steps.Pause(0.5));
            return Sight.Ask("require('shared.tables').get('story').has_chest") is true;
        }
    }

    static void ClickAfter(double seconds, Vector2 point)
    {
        foreach (var step in (IEnumerator[])[Steps.Pause(seconds), Steps.Tap(point)]) Walk(step, 1.0 / 60);
    }
}
