/*
 * Lets a picture sway around its home until the pointer takes it. Awake notes the home, and
 * FirstStep starts the swaying and the endless SendCopies routine. Step handles the grip: a press
 * stops the swaying, and a release sends the piece home, where Sway begins anew. The static s_held
 * lets one piece at a time be held.
 */
using System.Collections;
using System.Numerics;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.Tweens;

namespace Samples;

/// <summary>A picture that sways, sends out small copies of itself, and follows the pointer that holds it.</summary>
sealed class Piece : Behaviour
{
    static readonly Wait s_pause = Wait.Seconds(2.5);
    static Piece? s_held;

    SpriteRenderer _picture = null!;
    Vector3 _home;
    Tween _swaying;

    /// <summary>Seconds until it begins, so that the pieces don't move in step.</summary>
    [Setting] public float Delay { get; set; }

    protected override void Awake()
    {
        _picture = Require<SpriteRenderer>();
        // Read before any tween moves the piece, since swaying and return both aim by it.
        _home = Transform.LocalPosition;
    }

    protected override void FirstStep()
    {
        Sway();
        StartRoutine(SendCopies());
    }

    void Sway() => _swaying = Transform.TweenLocalPosition(_home + new Vector3(0, 0.6f, 0), 1.2f)
        .SetDelay(Delay).SetEase(Ease.InOutSine).SetLoops(-1, thereAndBack: true);

    IEnumerator SendCopies()
    {
        yield return Wait.Seconds(Delay * 2);
        while (true)
        {
            var copy = SceneObject.Copy(Transform.Parent);
            // Removed at once, before its FirstStep can run. Otherwise the copy would sway and
            // send out copies of its own.
            copy.Get<Piece>()!.DestroyNow();
            copy.Get<SpriteRenderer>()!.SortingOrder--;
            // The copy lives 1.5 seconds and the pause lasts 2.5, so one is gone before the next
            // comes.
            copy.Transform.TweenScale(Vector3.Zero, 1.5f).OnComplete(copy.Destroy);
            copy.Transform.TweenLocalPosition(Transform.LocalPosition + new Vector3(0, -1.5f, 0), 1.5f);
            yield return s_pause;
        }
    }

    protected override void Step()
    {
        if (Camera.Main is not { } camera) return;
        // The depth is the camera's distance to the plane Z = 0: a camera at Z = -10 gives 10.
        var pointer = camera.ScreenToWorld(new Vector3(Input.Pointer, -camera.Transform.Position.Z));
        if (Input.ButtonDown(0) && s_held == null && Covers(pointer))
        {
            s_held = this;
            // A running tween would keep pulling the piece away from the pointer.
            _swaying.Kill();
        }
        if (s_held != this) return;
        Transform.Position = pointer;
        if (Input.ButtonHeld(0)) return;
        s_held = null;
        // Swaying waits for the arrival, because its tween starts from wherever the piece is.
        Transform.TweenLocalPosition(_home, 0.4f).OnComplete(Sway);
    }

    bool Covers(Vector3 point)
    {
        var box = _picture.Bounds;
        return MathF.Abs(point.X - box.Center.X) < box.Extents.X && MathF.Abs(point.Y - box.Center.Y) < box.Extents.Y;
    }
}
