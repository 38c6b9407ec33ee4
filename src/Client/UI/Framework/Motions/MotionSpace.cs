using System.Numerics;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Framework.Motions;

/// <summary>The space in which a motion reads and writes a position. Both families number theirs like this.</summary>
enum MotionSpace { World, Local, Rect }

static class MotionSpaces
{
    public static Vector3 Read(this MotionSpace space, Transform target) => space switch
    {
        MotionSpace.World => target.Position,
        MotionSpace.Local => target.LocalPosition,
        MotionSpace.Rect when target is RectTransform rect => rect.AnchoredPosition3,
        _ => default,
    };

    /// <summary>Does nothing without a target, and in an unknown space.</summary>
    public static void Write(this MotionSpace space, Transform? target, Vector3 position)
    {
        if (space == MotionSpace.World) target?.Position = position;
        else if (space == MotionSpace.Local) target?.LocalPosition = position;
        else if (space == MotionSpace.Rect) (target as RectTransform)?.AnchoredPosition3 = position;
    }
}
