namespace Client.UI.Kit.Tweeners;

/// <summary>A component of the older kit that tweens one property of its object, and that a KitPlayTween can start.</summary>
interface IKitTweener
{
    bool IsPlaying { get; }

    void Play(bool forward);
}
