using Engine.Objects;

namespace Client.UI.Framework.Motions;

/// <summary>The object that a composed motion moves. All its parts share this, so emptying it detaches them all.</summary>
sealed class MotionTarget
{
    public SceneObject? Item;
}
