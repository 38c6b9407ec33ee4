using System.Numerics;
using Client.UI.Facade;
using Engine.Tweens;

namespace ZorvGame;

// The camera's tweens. Each kind has one slot, and a new tween kills the one in its slot. Durations are seconds.
sealed partial class CameraMgr
{
    const float ShootSeconds = 0.3f, RotateYMax = -9;

    /// <summary>The camera offsets at the two ends of the shoot blend.</summary>
    static readonly Vector3 RunOffset = new(0.4f, 1.75f, -1.8f), ShootOffset = new(0.68f, 1.65f, -1);

    Tween shootTweener, shakeTweener, viewPosTweener, fovTweener, playTweener, pushMapTweener;

    /// <summary>The shoot blend: 0 is running, 1 is shooting.</summary>
    float shootTweenerTime;

    /// <summary>Stops the card battle's move, the shoot blend and the shake. The other tweens go on.</summary>
    public void StopAllTween()
    {
        playTweener.Kill();
        shootTweener.Kill();
        StopShake();
    }

    /// <summary>Stops all tweens, wherever they are, because another view begins.</summary>
    void EndTweens()
    {
        StopAllTween();
        EndMoves();
    }

    /// <summary>Stops what moves the camera to another place or field of view, except for a card battle's move.</summary>
    void EndMoves()
    {
        viewPosTweener.Kill();
        fovTweener.Kill();
        pushMapTweener.Kill();
    }

    // ---- the followed point and the field of view

    public void MoveToPos(Vector3 from, Vector3 to, float duration, Ease ease)
    {
        viewPosTweener.Kill();
        viewPosTweener = Tween.Feed(from, to, duration, SetViewPos).SetEase(ease);
    }

    public void MoveToPosFromCurrent(Vector3 to, float duration, Ease ease) =>
        MoveToPos(FollowedPoint ?? GetPos() - m_cameraOffset, to, duration, ease);

    public void SetFOV(float fov)
    {
        fovTweener.Kill();
        m_cam.FieldOfView = fov;
    }

    public void TweenFov(float to, float duration, Ease ease)
    {
        fovTweener.Kill();
        fovTweener = Tween.Of(m_cam, static camera => camera.FieldOfView, static (camera, fov) => camera.FieldOfView = fov, to, duration)
            .SetEase(ease);
    }

    public void TweenFovFrom(float from, float to, float duration, Ease ease)
    {
        SetFOV(from);
        TweenFov(to, duration, ease);
    }

    // ---- the shoot view, over the hero's shoulder

    /// <summary>Moves the camera to the shoot view. It works only in the view from behind, and not while the battle is paused.</summary>
    public void PlayEnterShoot(bool immediately)
    {
        if (GameServerManager.Instance.IsPause() || m_viewType != ECameraViewType.eFollowHero) return;
        if (UseAnimator) m_CamAnimator?.SetFlag(ShootFlag, true);
        else BlendShoot(0, 1, immediately ? ShootSeconds : shootTweenerTime, static () => Instance.ShowCrossHair(true));
    }

    public void PlayExitShoot(bool immediately)
    {
        if (UseAnimator) m_CamAnimator?.SetFlag(ShootFlag, false);
        else
        {
            ShowCrossHair(false);
            BlendShoot(1, 0, immediately ? ShootSeconds : 1 - shootTweenerTime, null);
        }
    }

    public void ShowCrossHair(bool show) => BattleOutput.Panels.ShowCrossHair(show);

    /// <summary>
    /// Starts the blend, skipped seconds into its 0.3. Callers pass the blend's progress as seconds, so from 30 % on it completes at once.
    /// </summary>
    void BlendShoot(float from, float to, float skipped, Action? completed)
    {
        shootTweener.Kill();
        shootTweener = Tween.Feed(from, to, ShootSeconds, static t => Instance.SetShootBlend(t));
        if (completed != null) shootTweener.OnComplete(completed);
        shootTweener.JumpTo(skipped);
    }

    void SetShootBlend(float t)
    {
        shootTweenerTime = t;
        if (m_viewType != ECameraViewType.eFollowHero) return;
        m_cameraOffset = Vector3.Lerp(RunOffset, ShootOffset, t);
        RotateY = RotateYMax * t;
    }

    // ---- shakes

    /// <summary>Type 2 is a strong shake and 3 a weak one; other types do nothing.</summary>
    public void ShakeCamera(int shakeType)
    {
        if (shakeType is 2 or 3) ShakeCamera(1, new Vector3(1, 1, 0) * (shakeType == 2 ? 0.3f : 0.1f), 200);
    }

    /// <param name="strength">The greatest offset along each axis.</param>
    /// <param name="vibrato">Swings in a second.</param>
    public void ShakeCamera(float duration, Vector3 strength, int vibrato)
    {
        StopShake();
        shakeTweener = m_CameraParentTrans.TweenShake(duration, strength, vibrato);
    }

    /// <summary>A shake ends where the camera would be without it, so completing it puts the camera there.</summary>
    public void StopShake() => shakeTweener.Complete();

    // ---- scripted moves

    /// <summary>
    /// Stops following, and moves the root to rootPos and the camera's parent to the local targetPosition, looking at a world point. With a
    /// duration it needs the curve of a CameraControl on the parent.
    /// </summary>
    public void PlayCardAnim(Vector3 rootPos, float targetFOV, Vector3 lookat, Vector3 targetPosition, float duration)
    {
        UnLockPlayer();
        EndMoves();
        StopShake();
        var parent = m_CameraParentTrans;
        var rootStart = m_CameraRoot.Position - m_cameraOffset;
        var fovStart = m_cam.FieldOfView;
        var parentStart = parent.LocalPosition;

        // The look starts where the view meets the ground. A level view never does, and starts at its goal.
        var lookStart = Math.Abs(parent.Forward.Y) > 1e-4f
            ? parent.Position - parent.Position.Y / parent.Forward.Y * parent.Forward
            : lookat;
        if (duration <= 0) Show(1);
        else if (parent.Get<CameraControl>() is { } control)
            playTweener = Tween.Feed(0f, 1f, duration, v => Show(control.curve.Evaluate(v)));

        void Show(float a)
        {
            m_CameraRoot.Position = Vector3.Lerp(rootStart, rootPos, a);
            m_cam.FieldOfView = float.Lerp(fovStart, targetFOV, a);
            parent.LocalPosition = Vector3.Lerp(parentStart, targetPosition, a);
            parent.LookAt(Vector3.Lerp(lookStart, lookat, a));
        }
    }

    /// <summary>Moves the parent's local position, the field of view and the pitch of the view from behind.</summary>
    public TweenHandle PlayPushMapAnim(Vector3 targetOffset, float targetFov, float targetRot, float duration, Ease ease)
    {
        pushMapTweener.Kill();
        StopShake();
        var pitch = RotateX;
        var offset = m_CameraParentTrans.LocalPosition;
        var fov = m_cam.FieldOfView;
        pushMapTweener = Tween.Feed(0f, 1f, duration, v =>
        {
            RotateX = float.Lerp(pitch, targetRot, v);
            m_CameraParentTrans.LocalPosition = Vector3.Lerp(offset, targetOffset, v);
            m_cam.FieldOfView = float.Lerp(fov, targetFov, v);
        }).SetEase(ease);
        return new TweenHandle(pushMapTweener);
    }
}
