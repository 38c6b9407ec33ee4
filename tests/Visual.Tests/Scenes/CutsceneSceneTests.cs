/*
 * Plays the cutscene sample up to a fixed moment and compares it with a picture. SkipTo waits
 * first for a full subtitle line, which a click then passes, and next for the arrival timeline to
 * run beyond 3.2 seconds. The timeline is then paused and set to an exact time, so the picture
 * does not depend on the frame in which the wait ended.
 */
using Client.Presentation.Rendering;
using Engine.Animating.Timelines;
using Engine.Frames;
using Samples;
using Xunit;
using ZorvGame;

namespace Visual.Tests.Scenes;

public sealed class CutsceneSceneTests() : Drawn(1334, 750)
{
    static bool IsLineFull => ChatMgr.Instance?.curChatStatus == ChatMgr.ChatStrStatus.Full;

    /// <summary>
    /// Null until the timeline plays and its object is active; comparing the time of a null player
    /// gives false, so SkipTo simply goes on waiting.
    /// </summary>
    static TimelinePlayer? Arrival =>
        TimelineManager.Instance is { isPlaying: true, timeLineGo: { Active: true } root } ? root.Get<TimelinePlayer>() : null;

    [Fact]
    public void The_chief_walks_out_of_the_gate_under_a_subtitle()
    {
        StartSampleServer("cutscene");
        Sample.Open("cutscene");
        SkipTo(static () => IsLineFull);
        ChatMgr.Instance.OnClickChatPanel();
        SkipTo(static () => Arrival?.Time > 3.2);
        TimelineManager.Instance.PauseCurTimeline(false);
        Arrival!.Time = 4;
        typeof(Clock).GetProperty(nameof(Clock.SceneStart))!.SetValue(null, Clock.Time);          // the trees sway by the scene's time
        Frames(2);
        Check("cutscene");
    }

    /// <summary>Plays without drawing, which is many times faster on a software renderer.</summary>
    static void SkipTo(Func<bool> moment) => PlayUntil(() =>
    {
        var isThere = moment();
        // The camera comes on in the same call that ends the wait; before the camera exists, this
        // does nothing.
        URPBaseCamera.GetInstance()?.GetCamera().Enabled = isThere;
        return isThere;
    });
}
