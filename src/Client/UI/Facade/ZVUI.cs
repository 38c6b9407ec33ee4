using System.Numerics;
using Client.App;
using Client.Common;
using Client.Diagnostics;
using Client.UI.Framework;
using Client.UI.Framework.Handlers;
using Client.UI.Kit;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.Animating;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.Rays;
using Engine.UI.Texts;

namespace Client.UI.Facade;

/// <summary>
/// The facade of the older widgets and of scene objects, for compiled code. It finds its targets as ZVUINew does,
/// but logs an error where one is missing. Main thread only.
/// </summary>
static class ZVUI
{
    /// <summary>The language whose bold font the older kit has to embolden itself.</summary>
    const int SelfBoldLanguage = 6;

    internal static readonly RayHit[] _raycastHits = new RayHit[6];

    /// <summary>Called with the target and the layer after each SetLayer of this class.</summary>
    public static Callback<Transform, int>? SetLayerCb { get; set; }

    public static void ReportError(string error) => Debuger.LogError("[ZVUI Error]:" + error);

    public static Transform? GetTrans(Transform? trans, string? path = null)
    {
        if (trans == null) ReportError("GetTrans trans null : path is " + path);
        return ZVUINew.GetTrans(trans, path);
    }

    public static bool GetActive(Transform? trans, string? path = null) => ZVUINew.GetActive(Target(trans, path, "GetActive trans null"));

    /// <summary>Activates the target with everything below it, or deactivates the target alone.</summary>
    public static void SetActive(bool active, Transform? trans, string? path = null) =>
        ZVUINew.SetActive(active, Target(trans, path, "SetActive trans null", namesPath: true));

    public static void SetActiveSelf(bool active, Transform? trans, string? path = null) =>
        ZVUINew.SetActiveSelf(active, Target(trans, path, "SetActiveself trans null", namesPath: true));

    public static Transform? FindTrans(Transform? par_trans, string name, bool include_unactive)
    {
        if (par_trans == null) ReportError("FindTrans par_trans null");
        return ZVUINew.FindTrans(par_trans, name, include_unactive);
    }

    public static List<Transform> GetAllTrans(Transform? root, string tran_name) => ZVUINew.GetAllTrans(root, tran_name);

    public static string SetParams(string name, int[] values) => ZVUINew.SetParams(name, values);

    public static string RemoveParams(string name) => ZVUINew.RemoveParams(name);

    public static List<int> GetParams(string name) => ZVUINew.GetParams(name);

    /// <summary>
    /// Fills the slots of the target's text from the table, or else writes the first string into its label of the older kit.
    /// </summary>
    public static void SetText(string?[]? strs, Transform? trans, string? path = null)
    {
        if (GetTrans(trans, path) is not { } target) ReportError($"SetText trans null{PathNote(path)},str:{string.Join(", ", strs ?? [])}");
        else if (target.Get<ZVDynDoc>() is { } doc) doc.SetLocalText(strs);
        else if (target.Get<KitLabel>() is not { } label) ReportError("Text lbl null：" + target.Name);
        else if (strs is not [var text, ..])
        {
            ReportError("doc param null:" + path);
            label.Content = "";
        }
        else if (label.Font?.Name == "Helvetica Bold" && ConfigUtil.GetIntField(ConfigType.LanguageId) == SelfBoldLanguage)
        {
            label.FontStyle = FontStyle.Normal;
            label.SupportsMarkup = true;
            label.Content = $"[b]{text}[/b]";
        }
        else label.Content = text ?? "";
    }

    /// <summary>A copy of the template at the parent's origin and on its layer.</summary>
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? template) => ZVUINew.AddChild(parent, template, SetLayer);

    public static void DestroyAllChilds(SceneObject? parent)
    {
        if (parent == null) ReportError("Destroy child, but parent is null");
        ZVUINew.DestroyAllChilds(parent);
    }

    /// <summary>Sets the layer of the target's whole tree, inactive objects included.</summary>
    public static void SetLayer(int layer, Transform? trans, string? path = null)
    {
        if (GetTrans(trans, path) is not { } target) return;
        Util.SetLayer(target.SceneObject, layer);
        SetLayerCb.CallAll(target, layer);
    }

    /// <summary>Sets the order of all renderers and of all panels of the older kit.</summary>
    public static void SetSortOrder(Transform? trans, int order)
    {
        ZVUINew.SetSortOrder(trans, order);
        foreach (var panel in new Each<KitPanel>(trans, Reach.All)) panel.SortingOrder = order;
    }

    public static void SetClickable(Transform root, bool clickable)
    {
        if (clickable) AddBoxCollider(root);
        else RemoveBoxCollider(root);
    }

    /// <summary>Makes root take clicks, by a collider that fits its widget and stands a little in front of it.</summary>
    public static void AddBoxCollider(Transform root)
    {
        if (root.Get<BoxCollider>() is not { } box)
        {
            box = root.SceneObject.Add<BoxCollider>();
            box.IsTrigger = true;
        }
        var widget = root.Get<IKitWidget>()?.RectTransform.Rect;
        var area = widget is { } rect
            ? new Bounds(new Vector3(rect.Center, 0), new Vector3(rect.Size / 2, 0))
            : ZVUIUtils.CalculateRelativeBounds(root);
        box.Center = area.Center with { Z = -10 };
        box.Size = area.Size with { Z = 0 };
        root.SceneObject.GetOrAdd<OnClickHandle>();
    }

    public static void RemoveBoxCollider(Transform root)
    {
        root.Get<Collider>()?.DestroyNow();
        root.Get<OnClickHandle>()?.DestroyNow();
    }

    /// <summary>Fires the trigger of this name and returns 0, or else plays the state of this name and returns its seconds.</summary>
    public static float SetAnimatorTrigger(string param_name, Transform? trans, string? path = null)
    {
        var target = Target(trans, path, "GetTrans trans null");
        if (target != null && target.Get<Animator>()?.Controller == null) ReportError("GetComponent Animator null" + target.Name);
        return ZVUINew.SetAnimatorTrigger(param_name, target);
    }

    public static float GetAnimatorStateSpeed(Animator? anim, string stateName) => ZVUINew.GetAnimatorStateSpeed(anim, stateName);

    public static void ScaleParticles(float scale_ratio, Transform? trans, string? path = null) =>
        ZVUINew.ScaleParticles(scale_ratio, Target(trans, path, "ScaleParticles trans null"));

    public static void ScaleMinMaxCurve(ref MinMax value, float scale_ratio) => ZVUINew.ScaleMinMaxCurve(ref value, scale_ratio);

    /// <summary>Unlike its namesake in ZVUINew, it writes to the first renderer's own material.</summary>
    public static TweenHandle? TweenMaterialFloat(Transform? trans, string property_name, float value, float duration)
    {
        if (trans != null)
            return ShaderSlot.Of(trans.SceneObject.GetBelow<Renderer>(), ShaderPlace.Own)?.SetOrTween(property_name, value, duration);
        ReportError("TweenMaterialFloat trans null");
        return null;
    }

    public static void SetMaterialColor(Transform? trans, string property_name, string? color) =>
        ZVUINew.SetMaterialColor(trans, property_name, color);

    public static Vector3 GetRayCastPoint(Camera? cam, Vector2 screen_point) => ZVUINew.GetRayCastPoint(cam, screen_point);

    /// <summary>Up to six hits, in a shared array that the next call overwrites.</summary>
    public static RayHit[] GetRaycastHitListNonAlloc(Camera cam, Vector3 screen_point, out int hits, int layerMask)
    {
        hits = RayCast.Fill(cam.ScreenRay(screen_point.AsVector2()), _raycastHits, layers: layerMask);
        return _raycastHits;
    }

    static Transform? Target(Transform? trans, string? path, string report, bool namesPath = false)
    {
        var target = GetTrans(trans, path);
        if (target == null) ReportError(namesPath ? report + PathNote(path) : report);
        return target;
    }

    static string PathNote(string? path) => path == null ? "" : ",path:" + path;
}
