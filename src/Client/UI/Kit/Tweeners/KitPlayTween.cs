using Client.Common;
using Engine.Objects;

namespace Client.UI.Kit.Tweeners;

/// <summary>Plays all of the older kit's tweeners on its object and below, and tells when the last has ended.</summary>
sealed class KitPlayTween : Behaviour
{
    readonly List<IKitTweener> _tweeners = [];
    bool _isPlaying;

    /// <summary>Called in a later frame step, never from within Play.</summary>
    public List<Callback> Finished { get; } = [];

    public void Play(bool forward)
    {
        _tweeners.Clear();
        SceneObject.GetAllBelow(_tweeners);
        foreach (var tweener in _tweeners) tweener.Play(forward);
        _isPlaying = true;
    }

    protected override void Step()
    {
        if (!_isPlaying || _tweeners.Exists(static tweener => tweener.IsAlive() && tweener.IsPlaying)) return;
        _isPlaying = false;
        Finished.CallAll();
    }
}
