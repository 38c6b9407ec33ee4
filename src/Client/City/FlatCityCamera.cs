using System.Numerics;
using Client.UI.Framework.Handlers;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Rays;
using Engine.Tweens;

namespace Client.City;

/// <summary>
/// Pans and zooms the flat city's orthographic camera. Both overshoot their limits while a finger is down, and spring back. The camera's
/// local position and the scene's bounds are in design pixels; at size 1 the view is as high as the camera's KitRoot.
/// </summary>
sealed class FlatCityCamera
{
    /// <summary>How far a drag may go beyond the scene's edge.</summary>
    const float _CameraMoveOffset = 50;

    const float CameraSizeMin = 0.7f, CameraSizeStaticMin = 0.8f, CameraSizeStaticMax = 2.8f, CameraSizeMax = 3;

    /// <summary>The diagonal of a screen of 960 by 640 pixels, for which the zoom's speed was tuned.</summary>
    const float ScreenDigonalLineLen = 1153.7764f;

    const float PixelsPerNotch = 50, GlideSeconds = 0.4f;

    /// <summary>A finger that has rested for this long doesn't fling the camera any more.</summary>
    const double RestSeconds = 0.1;

    readonly Camera _camera;
    readonly SceneCamera _sceneCamera;
    readonly Transform _cameraTrans;
    readonly Vector2 _sceneSize, _sceneCentre;
    Vector3 _lastDragLocalPos, _lastDragSpeed;
    double _lastDragTime;
    bool _isDraggingCamera;

    // The point that a zoom holds in place.
    Vector3 _scaleCenterWorldPos;
    Vector2 _scaleCenterScreenPos;

    public FlatCityCamera(Camera camera, SceneCamera input, BoxCollider outline)
    {
        _camera = camera;
        _sceneCamera = input;
        _cameraTrans = camera.Transform;
        _sceneSize = outline.Size.AsVector2();
        _sceneCentre = outline.Center.AsVector2();
        input.onDragStart = _ => OnDragStart();
        input.onDrag = (_, _) => OnDrag();
        input.onDragEnd = _ => OnDragEnd();
        input.onScaleStart = (_, centre) => OnScaleStart(centre);
        input.onScale = (_, pixels) => RealScale(pixels);
        input.onScroll = (_, notches) => RealScale(notches * PixelsPerNotch);
        OnScaleStart(camera.PictureSize / 2);
    }

    /// <summary>
    /// Eases the zoom back into its resting range; call it in every frame. It aims a little inside that range,
    /// because a lerp never reaches its target.
    /// </summary>
    public void SpringBack()
    {
        if (_sceneCamera.isZooming || _camera.Size is >= CameraSizeStaticMin and <= CameraSizeStaticMax) return;
        var aim = _camera.Size > CameraSizeStaticMax ? CameraSizeStaticMax - 0.1f : CameraSizeStaticMin + 0.1f;
        _camera.Size = float.Lerp(_camera.Size, aim, Math.Clamp((float)Clock.Delta * 4, 0, 1));
        CheckCameraCenter();
    }

    void OnDragStart() => _lastDragLocalPos = InCamera(_sceneCamera.lastTouchPosition);

    void OnDrag()
    {
        _isDraggingCamera = true;
        Tween.KillAllOf(_cameraTrans);
        var point = InCamera(_sceneCamera.curTouchPosition);
        var move = (_lastDragLocalPos - point) with { Z = 0 };
        _lastDragLocalPos = point;
        _lastDragSpeed = Clock.Delta > 0 ? move / (float)Clock.Delta : Vector3.Zero;
        _lastDragTime = Clock.RealTime;
        _cameraTrans.LocalPosition = ValidCameraPos(_cameraTrans.LocalPosition + move);
    }

    void OnDragEnd()
    {
        _isDraggingCamera = false;
        var hasRested = Clock.RealTime - _lastDragTime > RestSeconds;
        var flingSeconds = hasRested ? 0 : MathF.Min(_camera.Size / CameraSizeStaticMax * 0.8f, 0.2f);
        Tween.KillAllOf(_cameraTrans);
        var end = ValidCameraPos(_cameraTrans.LocalPosition + flingSeconds * _lastDragSpeed);
        _cameraTrans.TweenLocalPosition(end, GlideSeconds).SetEase(Ease.OutQuart);
    }

    void OnScaleStart(Vector2 centre)
    {
        _scaleCenterScreenPos = centre;
        _scaleCenterWorldPos = InWorld(centre) with { Z = _cameraTrans.Position.Z };
    }

    /// <param name="delta">The pixels by which two fingers have moved apart.</param>
    void RealScale(float delta)
    {
        _camera.Size = Math.Clamp(_camera.Size - delta * 10 / (2 * ScreenDigonalLineLen), CameraSizeMin, CameraSizeMax);
        CheckCameraCenter();
    }

    void CheckCameraCenter()
    {
        _cameraTrans.Position += (_scaleCenterWorldPos - InWorld(_scaleCenterScreenPos)) with { Z = 0 };
        _cameraTrans.LocalPosition = ValidCameraPos(_cameraTrans.LocalPosition);
    }

    /// <summary>Where the scene is smaller than the view, the lower bound wins.</summary>
    Vector3 ValidCameraPos(Vector3 local)
    {
        var view = _camera.Size * _sceneCamera.GetActiveHeight() * new Vector2(_camera.Aspect, 1);
        var reach = (_sceneSize - view) / 2 + new Vector2(_isDraggingCamera ? _CameraMoveOffset : 0);
        return new Vector3(Vector2.Max(Vector2.Min(local.AsVector2(), _sceneCentre + reach), _sceneCentre - reach), local.Z);
    }

    Vector3 InWorld(Vector2 screenPoint) => _camera.ScreenToWorld(new Vector3(screenPoint, 0));

    Vector3 InCamera(Vector2 screenPoint) => _cameraTrans.ToLocal(InWorld(screenPoint));
}
