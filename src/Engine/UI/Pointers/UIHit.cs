using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Engine.UI.Pointers;

/// <summary>A graphic that lies under a point of the screen, and the camera that shows it there.</summary>
public readonly record struct UIHit(Graphic? Graphic, Camera? Camera)
{
    public SceneObject? SceneObject => Graphic.OrNull()?.SceneObject;
}
