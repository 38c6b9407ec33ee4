using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Rendering;

/// <summary>While it is enabled, it keeps the grab switch on and draws its camera just before each other camera draws.</summary>
sealed class UpdateCamera : Behaviour
{
    Camera? cam;

    protected override void Awake() => cam = Get<Camera>();

    protected override void OnEnable()
    {
        PostProcessingManager.OpenKawaseGrab = true;
        Camera.Drawing += DrawBefore;
    }

    protected override void OnDisable()
    {
        PostProcessingManager.OpenKawaseGrab = false;
        Camera.Drawing -= DrawBefore;
    }

    void DrawBefore(Camera other)
    {
        if (cam != null && other != cam) cam.Render();
    }
}
