/*
 * Checks that a timeline's sound follows its player and the sound switch, by measuring the level
 * after each of a row of changes.
 */
using Engine.Animating.Timelines;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Sounds;

public sealed class TimelineSoundTests : Listening
{
    [Fact]
    public void A_sound_pauses_with_its_timeline_obeys_the_switch_and_goes_with_the_player()
    {
        var player = new SceneObject("stage").Add<TimelinePlayer>();
        player.Timeline = new Timeline
        {
            Tracks = [new SoundTrack { Clips = [new SoundTrackClip { Sound = TestSounds.Steady(1), Volume = 0.5f }] }]
        };
        var isOn = true;
        var before = SoundTrack.IsSoundOn;
        // The switch is static and shared, so the finally block puts the old one back even when an
        // assertion fails.
        SoundTrack.IsSoundOn = () => isOn;
        try
        {
            List<double> levels = [];
            // The 120 frames last two seconds, longer than the clip, so hearing 0.5 × 0.5 = 0.25
            // after Resume shows that the sound stood still meanwhile.
            foreach (var change in (Action[])[player.Play, player.Pause, () => Frames(120), player.Resume, () => isOn = false,
                () => isOn = true, player.SceneObject.Destroy])
            {
                change();
                levels.Add(Math.Round(Level(), 2));
            }
            Assert.Equal([0.25, 0, 0, 0.25, 0, 0.25, 0], levels);
        }
        finally
        {
            SoundTrack.IsSoundOn = before;
        }
    }
}
