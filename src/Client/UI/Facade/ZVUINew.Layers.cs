using Client.Common;
using Engine.Objects;

namespace Client.UI.Facade;

/// <summary>Render layers and sorting.</summary>
static partial class ZVUINew
{
    /// <summary>The scripts' hook, called with the target and the layer after each SetLayer.</summary>
    public static Callback<Transform, int>? SetLayerCb;

    /// <summary>Sets the layer of the target's whole tree, inactive objects included.</summary>
    public static void SetLayer(int layer, Transform? trans, string? path)
    {
        if (GetTrans(trans, path) is not { } target) return;
        Util.SetLayer(target.SceneObject, layer);
        SetLayerCb?.Invoke(target, layer);
    }
}
