using System.Numerics;
using Client.UI.Facade;
using Client.UI.Widgets;
using Engine.Drawing;
using Engine.Objects;
using Engine.Rays;

namespace Client.UI.Framework.Models;

/// <summary>Lets drags on an area of the UI turn and tilt a model, or move a camera of its own around it. Angles are in degrees.</summary>
sealed class ModelController : Behaviour
{
    /// <summary>A drag counts for one axis alone if it is this many times longer there.</summary>
    const float AxisLock = 5;

    const float PixelsPerSpeed = 60;

    /// <summary>A drag of 60 pixels turns by this much.</summary>
    [Setting] public float rotateSpeed = 10;

    /// <summary>With both at 0, vertical drags do nothing.</summary>
    [Setting] public float rotateLimitUp, rotateLimitDown;

    /// <summary>The tilt that changes the scale by 1.</summary>
    [Setting] public float angleToScaleRatio = 180;

    // These two apply only with a camera.
    [Setting] public int layer = 31;
    [Setting] public float radius = 3;

    Transform? model, modelCenter;
    Camera? camera;
    Vector3 initialCenter, initialScale = Vector3.One;
    float scale, angleX, angleY;
    Action<Vector3>? RotateSynchronous;

    /// <summary>Lets go of the last model, if any, and takes this one.</summary>
    /// <param name="callback">Gets the model's local angles after each drag.</param>
    public void SetModel(Transform? model, bool addCamera, Action<Vector3>? callback)
    {
        Reset();
        this.model = model;
        if (model == null) return;
        modelCenter = new SceneObject("ModelCenter", model).Transform;
        modelCenter.Position = model.Get<Collider>()?.Bounds.Center ?? model.Position;
        initialCenter = modelCenter.Position;
        initialScale = model.LocalScale;
        RotateSynchronous = callback;
        if (!addCamera) return;

        camera = new SceneObject(ModelRenderController.CameraName, model).Add<Camera>();
        camera.Clear = ClearMode.Nothing;
        camera.CullingMask = 1 << layer;
        camera.Depth = ZVUINew.GetTransCamera(model)?.Depth ?? 0;
        camera.Transform.LocalPosition = modelCenter.LocalPosition with { Z = radius };
        camera.Transform.LookAt(modelCenter.Position);
        ZVUI.SetLayer(layer, model);
    }

    /// <summary>Takes over the drags on this area.</summary>
    public void SetClickZoom(Transform? area)
    {
        if (area != null) ZVUIEvent.Bind(area.SceneObject)!.onDrag = OnDrag;
    }

    public void Reset()
    {
        ZVUINew.DestroySelf(modelCenter);
        if (camera != null) camera.SceneObject.DestroyNow();
        model = null;
        modelCenter = null;
        camera = null;
        scale = 0;
        angleX = 0;
        angleY = 0;
    }

    public void OnDrag(SceneObject? go, Vector2 delta)
    {
        if (!Enabled || model == null || modelCenter == null) return;
        if (Math.Abs(delta.X) > AxisLock * Math.Abs(delta.Y)) delta.Y = 0;
        else if (Math.Abs(delta.Y) > AxisLock * Math.Abs(delta.X)) delta.X = 0;
        var degrees = delta * rotateSpeed / PixelsPerSpeed;
        if (camera != null) Orbit(camera.Transform, modelCenter, degrees);
        else Turn(model, modelCenter, -degrees);
        RotateSynchronous?.Invoke(model.LocalEuler);
    }

    void Turn(Transform turned, Transform centre, Vector2 degrees)
    {
        Rotate(turned, turned.Up, degrees.X);
        var tilt = float.RadiansToDegrees(MathF.Atan2(-turned.Up.Z, turned.Up.Y));
        var range = Math.Abs(rotateLimitUp + rotateLimitDown);
        var wanted = tilt + Math.Clamp(degrees.Y, -range, range);
        var change = Math.Clamp(wanted, Math.Min(tilt, -rotateLimitDown), Math.Max(tilt, rotateLimitUp)) - tilt;
        Rotate(turned, -Vector3.UnitX, change);

        scale = Math.Clamp(scale - change / angleToScaleRatio, -rotateLimitUp / angleToScaleRatio, rotateLimitDown / angleToScaleRatio);
        turned.LocalScale = initialScale * (1 + (scale > 0 ? scale : scale / 2));
        turned.Position += initialCenter - centre.Position;
    }

    void Orbit(Transform eye, Transform centre, Vector2 degrees)
    {
        angleX += degrees.X;
        angleY = Math.Clamp(angleY + degrees.Y, -rotateLimitUp, rotateLimitDown);
        var distance = radius * (1 - angleY / angleToScaleRatio);
        var rise = rotateLimitUp == 0 ? 0 : radius / MathF.Tan(float.DegreesToRadians(rotateLimitUp)) * angleY / rotateLimitUp;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angleX));
        eye.LocalPosition = new Vector3(distance * sin, centre.LocalPosition.Y + rise, distance * cos);
        eye.LookAt(centre.Position);
    }

    /// <summary>Also an area that was never shown may have given its model a camera.</summary>
    protected override bool AlwaysHearsDestroy => true;

    protected override void OnDestroy() => Reset();

    static void Rotate(Transform turned, Vector3 axis, float degrees) =>
        turned.Rotation = Quaternion.Normalize(Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees)) * turned.Rotation);
}
