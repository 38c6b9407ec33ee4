using Client.Common;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Fight.UI.Numbers;

/// <summary>Keeps a UI object over a transform in the world.</summary>
class UIFollowTarget : Behaviour
{
    [Setting] public Transform? target { get; set; }

    /// <summary>The camera that sees the target. Nothing moves until it is set.</summary>
    [Setting] public Camera? gameCamera { get; set; }

    /// <summary>By default the camera that draws this object's layer.</summary>
    [Setting] public Camera? uiCamera { get; set; }

    /// <summary>Has no effect.</summary>
    [Setting] public float uiPlaneDistanceFromCamera { get; set; }

    /// <summary>Whether a target outside the picture counts as invisible for OnUpdate.</summary>
    [Setting] public bool disableIfInvisible { get; set; } = true;

    protected override void FirstStep()
    {
        if (uiCamera == null) uiCamera = Util.FindCameraForLayer(SceneObject.Layer);
        if (target != null) return;
        Log.Error("ui", $"Expected to have 'target' set to a valid transform ({SceneObject.Path})");
        Enabled = false;
    }

    protected override void LateStep()
    {
        if (target == null || gameCamera == null || uiCamera == null) return;
        var point = gameCamera.WorldToViewport(target.Position);
        Transform.Position = uiCamera.ViewportToWorld(point);
        Transform.LocalPosition = Transform.LocalPosition with { Z = 0 };
        OnUpdate((gameCamera.Orthographic || point.Z > 0) && (!disableIfInvisible || point is { X: > 0 and < 1, Y: > 0 and < 1 }));
    }

    /// <summary>Called after each move.</summary>
    protected virtual void OnUpdate(bool isVisible) { }
}
