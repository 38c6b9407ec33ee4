using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Engine.Objects;

namespace Client.UI.Facade;

/// <summary>
/// The facade of the older widgets and of scene objects, for compiled code. It finds its targets as ZVUINew does,
/// but logs an error where one is missing. Main thread only.
/// </summary>
static partial class ZVUI
{
    /// <summary>Called with the target and the layer after each SetLayer of this class.</summary>
    public static Callback<Transform, int>? SetLayerCb { get; set; }

    public static void ReportError(string error) => Debuger.LogError("[ZVUI Error]:" + error);

    public static Transform? GetTrans(Transform? trans, string? path)
    {
        if (trans == null) ReportError("GetTrans trans null : path is " + path);
        return ZVUINew.GetTrans(trans, path);
    }

    /// <summary>Activates the target with everything below it, or deactivates the target alone.</summary>
    public static void SetActive(bool active, Transform? trans, string? path)
    {
        if (GetTrans(trans, path) is { } target) Util.SetActive(target, active);
        else ReportError(path == null ? "SetActive trans null" : "SetActive trans null,path:" + path);
    }

    /// <summary>A copy of the template at the parent's origin and on its layer.</summary>
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? template)
    {
        if (template == null) return null;
        if (parent == null) return template.Copy();
        var child = template.Copy(parent.Transform).Transform;
        (child.LocalPosition, child.LocalRotation, child.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        SetLayer(parent.Layer, child, null);
        return child.SceneObject;
    }

    /// <summary>Sets the layer of the target's whole tree, inactive objects included.</summary>
    public static void SetLayer(int layer, Transform? trans, string? path)
    {
        if (GetTrans(trans, path) is not { } target) return;
        Util.SetLayer(target.SceneObject, layer);
        SetLayerCb?.Invoke(target, layer);
    }
}
