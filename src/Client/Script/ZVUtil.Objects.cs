using Client.App;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Script;

// Helpers for scene objects.
static partial class ZVUtil
{
    /// <summary>Also true for an object that a pool has released, and that will be destroyed at the end of the frame.</summary>
    public static bool IsTransNull(Transform? trans) => trans == null || trans.SceneObject.Tag == Const.TagToDestroyed;

    /// <summary>Does nothing: a template from a bundle finds its shaders by name.</summary>
    public static void ResetShader(SceneObject? obj) { }

    public static void ResetShader(Material? material) { }
}
