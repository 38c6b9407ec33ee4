using Engine.Frames;
using Engine.Objects;
using Engine.Sounds;

namespace Client.Presentation.Sounds;

/// <summary>Runs SoundManager's routines and its fades, which are linear ramps in real time. A source has one fade at most.</summary>
sealed class SoundHelper : Behaviour
{
    /// <summary>Start is a real time, and Duration is in seconds.</summary>
    readonly record struct Fade(float From, float To, double Start, float Duration, Action? Finished);

    readonly Dictionary<SoundSource, Fade> cur_tween_dic = [];
    readonly List<SoundSource> _finished = [];

    /// <summary>Fades from the source's present volume. This replaces a running fade of the source, whose callback is dropped.</summary>
    public void TweenVolume(SoundSource source, float to, float duration, float delay = 0, Action? call_func = null) =>
        cur_tween_dic[source] = new Fade(source.Volume, to, Clock.RealTime + delay, duration, call_func);

    /// <summary>Leaves the volume where it is, and drops the fade's callback.</summary>
    public void StopTween(SoundSource source) => cur_tween_dic.Remove(source);

    protected override void Step()
    {
        var now = Clock.RealTime;
        foreach (var (source, fade) in cur_tween_dic)
        {
            var isOver = now >= fade.Start + fade.Duration;
            if (now >= fade.Start)
                source.Volume = isOver ? fade.To : float.Lerp(fade.From, fade.To, (float)(now - fade.Start) / fade.Duration);
            if (isOver) _finished.Add(source);
        }
        foreach (var source in _finished)
            if (cur_tween_dic.Remove(source, out var fade)) fade.Finished?.Invoke();
        _finished.Clear();
    }
}
