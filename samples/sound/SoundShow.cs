using System.Collections;
using System.Numerics;
using Client.App;
using Client.Presentation.Sounds;
using Engine;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.Sounds;
using Engine.Videos;

namespace Samples;

/// <summary>
/// Fetches the sounds and the film, and runs the script. Without a window, it uses every control and checks what the mixer puts out.
/// </summary>
sealed class SoundShow : WindowShow
{
    /// <summary>Samples above this count as heard.</summary>
    const float Heard = 0.02f;

    int _filmEnds;

    [Setting] public WaveStrip Wave { get; set; } = null!;

    static SoundSource Bell => Scene.Find("bell")!.Get<SoundSource>()!;

    protected override void TellLog(LogLine line)
    {
        base.TellLog(line);
        if (line.Text == "The film has ended") _filmEnds++;
    }

    protected override IEnumerator Play()
    {
        Check(SoundManager.PlayBG("BGM_TP_Loading"), "the loading tune plays before anything is downloaded");
        yield return AssetUpdate.Run();
        RunScript("sound");
        if (!IsHeadless) yield break;
        yield return TryMusic();
        yield return TryEffects();
        yield return TryBell();
        yield return TryFilm();
        Sample.End();
    }

    IEnumerator TryMusic()
    {
        yield return Expect(true, "the loading tune is heard");
        var old = "BGM_TP_Loading";
        foreach (var tune in (string[])["bgm_town", "bgm_battle", "BGM_TP_Loading"])
        {
            yield return Tap("music/" + tune);
            yield return Wait.Until(() => SoundManager.IsPlaying(tune));
            yield return Expect(true, $"{old} and {tune} are heard together");
            Check(Volumes() is [> 0.1f and < 0.9f, > 0.1f and < 0.9f], "both tunes are fading");
            yield return Wait.Until(() => !SoundManager.IsPlaying(old));
            yield return Expect(true, $"{tune} is heard alone");
            Check(Volumes() is [1], "only the new tune is left");
            old = tune;
        }
        yield return Tap("effects/duck");
        yield return Wait.RealSeconds(1);
        Check(Volumes() is [< 0.1f, 1], "the effect lowers the music");
        yield return Wait.Until(() => Volumes() is [1]);
        yield return Tap("music/music switch");
        yield return Expect(false, "music that is switched off is silent");
    }

    IEnumerator TryEffects()
    {
        var buttons = Backdrop.Find("cards/effects")!;
        foreach (var name in Enumerable.Range(0, buttons.ChildCount).Select(i => buttons.Child(i).Name).Except(["title", "duck"]))
        {
            yield return Tap("effects/" + name);
            yield return Wait.RealSeconds(0.2);
            Report(Wave.Peak(0.3) > Heard, $"the effect {name} is heard");
            yield return Wait.Until(() => Wave.Peak(0.3) == 0);
        }
        yield return Tap("music/sound switch");
        yield return Tap("effects/victory");
        yield return Expect(false, "an effect is silent while sounds are off");
        yield return Tap("music/sound switch");
    }

    /// <summary>Each drag rings the bell, whose loudest sample is 0.3.</summary>
    IEnumerator TryBell()
    {
        foreach (var pixels in (int[])[-100, 191, 250])
        {
            yield return Hand.Drag(Backdrop.Find("cards/bell/slider/track/handle")!, new Vector2(pixels, 0));
            yield return Wait.Until(() => !Bell.IsPlaying);
            Bell.Play();
            yield return Wait.RealSeconds(0.2);
            var distance = Bell.Transform.Position.X;
            Report(MathF.Abs(Wave.Peak(0.2) - 0.3f * MathF.Max(0, 1 - distance / SoundSource.Range)) < Heard,
                $"the bell is as loud as it should be at {distance}");
        }
    }

    IEnumerator TryFilm()
    {
        yield return Tap("film/play");
        // Without ffmpeg there is no film, but its end is reported all the same.
        if (Backdrop.Find("cards/film/picture")!.Get<VideoPlayer>()!.FrameCount > 0)
        {
            yield return Expect(true, "the film is heard");
            yield return Tap("music/sound switch");
            yield return Expect(false, "a film is silent while sounds are off");
            yield return Tap("music/sound switch");
        }
        yield return Wait.RealSeconds(5);
        Report(_filmEnds == 1 && Wave.Peak(0.3) == 0, "the film has ended once");
    }

    IEnumerator Tap(string path) => Hand.Drag(Backdrop.Find("cards/" + path)!, Vector2.Zero);

    IEnumerator Expect(bool heard, string claim)
    {
        yield return Wait.RealSeconds(0.7);
        Report(heard ? Wave.Peak(0.6) > Heard : Wave.Peak(0.6) == 0, claim);
    }

    void Report(bool holds, string claim)
    {
        if (holds) News.Tell("Checked: " + claim);
        Check(holds, claim);
    }

    /// <summary>The volumes of all sources of the sound manager, the oldest first.</summary>
    static float[] Volumes() => [.. Manager.Helper.Components.OfType<SoundSource>().Select(source => source.Volume)];
}
