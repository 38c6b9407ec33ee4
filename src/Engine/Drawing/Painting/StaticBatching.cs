using Engine.Objects;

namespace Engine.Drawing.Painting;

public static class StaticBatching
{
    /// <summary>Does nothing: the packer already joins the static parts of a scene into few meshes.</summary>
    public static void Combine(SceneObject root) { }
}
