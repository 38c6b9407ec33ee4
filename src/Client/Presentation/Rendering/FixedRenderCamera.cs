using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Rendering;

/// <summary>
/// Lets its camera draw only FPS times a second. It leaves a camera without a texture alone: the window is cleared in every frame,
/// so that camera's picture would flicker.
/// </summary>
sealed class FixedRenderCamera : Behaviour
{
    [Setting] public int FPS = 30;

    Camera _renderCam = null!;

    protected override void Awake() => _renderCam = Require<Camera>();

    protected override void OnEnable()
    {
        Camera.Drawn += Rest;
        Render();
        if (FPS > 0) CallLater(nameof(Render), 1f / FPS, 1f / FPS);
    }

    protected override void OnDisable()
    {
        Camera.Drawn -= Rest;
        CancelCalls(nameof(Render));
    }

    void Render()
    {
        if (_renderCam != null && _renderCam.Target != null) _renderCam.Enabled = true;
    }

    void Rest(Camera drawn)
    {
        if (drawn == _renderCam && drawn.Target != null) drawn.Enabled = false;
    }
}
