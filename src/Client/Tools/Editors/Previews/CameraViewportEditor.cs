using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lines;
using Engine.Objects;

namespace Client.Tools.Editors.Previews;

/// <summary>Draws the piece of the ground that a camera sees.</summary>
sealed class CameraViewportEditor : Behaviour
{
    LineRenderer? _outline;

    /// <summary>By default the camera on this object.</summary>
    [Setting] public Camera? theCamera { get; set; }

    // How far in front of the camera the upper and the lower edge of the outline lie.
    public float upperDistance { get; private set; } = 8.5f;
    public float lowerDistance { get; private set; } = 12;

    protected override void FirstStep()
    {
        if (OperatingSystem.IsAndroid() || OperatingSystem.IsIOS()) Destroy();
        if (theCamera == null) theCamera = Get<Camera>();
        _outline = DebugLine.Add(SceneObject, new Color(1, 0.92f, 0.016f), 0.15f, loops: true);
        // The corners lie a little below the ground, so the line is drawn without a depth test.
        _outline.SharedMaterial = new Material(Shader.Find("UI/Default")!);
    }

    protected override void Step()
    {
        if (theCamera == null) return;
        var height = Transform.Position.Y;
        var pitch = Transform.LocalEuler.X;
        var half = theCamera.FieldOfView / 2;
        lowerDistance = height / float.CosPi((90 - pitch - half) / 180);
        upperDistance = height / float.CosPi((90 - pitch + half) / 180);
        _outline!.SetPoints([Corner(upperDistance, -1, 1), Corner(upperDistance, 1, 1), Corner(lowerDistance, 1, -1),
            Corner(lowerDistance, -1, -1)]);
    }

    Vector3 Corner(float distance, int right, int up)
    {
        var tx = theCamera!.Transform;
        var half = float.TanPi(theCamera.FieldOfView / 360) * distance;
        return tx.Position + distance * tx.Forward + right * theCamera.Aspect * half * tx.Right + up * half * tx.Up;
    }
}
