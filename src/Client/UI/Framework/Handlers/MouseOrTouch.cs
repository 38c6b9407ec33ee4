using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;

namespace Client.UI.Framework.Handlers;

/// <summary>What a PointerCamera knows of one mouse button or finger. Positions are in screen pixels, times in real seconds.</summary>
sealed class MouseOrTouch
{
    public Vector2 pos, lastPos;

    /// <summary>The movement in this frame, and since the press.</summary>
    public Vector2 delta, totalDelta;

    public Camera? pressedCam;

    /// <summary>The object under the pointer in the previous frame, and in this one.</summary>
    public SceneObject? last, current;

    public SceneObject? pressed, dragged;

    /// <summary>The control of a window that counts as the object under the pointer until it is released.</summary>
    internal SceneObject? control;

    public double pressTime, clickTime;
    public ClickNotification clickNotification;
    public bool touchBegan, pressStarted, dragStarted;

    public MouseOrTouch() => Reset();

    public double deltaTime => Clock.RealTime - pressTime;

    /// <summary>Makes the record as new, for the next finger.</summary>
    internal void Reset()
    {
        pos = default;
        lastPos = default;
        delta = default;
        totalDelta = default;
        pressedCam = null;
        last = null;
        current = null;
        pressed = null;
        dragged = null;
        control = null;
        pressTime = 0;
        clickTime = double.NegativeInfinity;
        clickNotification = ClickNotification.Always;
        touchBegan = true;
        pressStarted = false;
        dragStarted = false;
    }
}
