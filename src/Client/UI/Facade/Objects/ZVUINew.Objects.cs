using System.Globalization;
using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Client.Script;
using Client.UI.Framework;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Facade;

// Components by name, children, destruction, messages by name, and the parameters in object names.
static partial class ZVUINew
{
    /// <summary>The notices that the older kit sends by name. Scripts may send them too.</summary>
    static readonly HashSet<string> s_kitNotices =
        ["OnClick", "OnDoubleClick", "OnPress", "OnHover", "OnDragStart", "OnDrag", "OnDragOver", "OnDragOut", "OnDragEnd",
            "OnDrop", "OnScroll"];

    public static Component? GetComponent(string comp, Transform? trans, string? path = null) => GetComponentOwner(trans, path)?.Get(comp);

    public static Component? GetComponent(Type comp, Transform? trans, string? path = null) => GetComponentOwner(trans, path)?.Get(comp);

    /// <summary>The components of this type on the target and below it, level by level.</summary>
    public static List<Component>? GetComponentList(string comp, Transform? trans, string? path = null)
    {
        if (GetTrans(trans, path) is not { } target) return null;
        var found = new List<Component>();
        if (ComponentTypes.Find(comp) is not { } type) return found;
        for (var at = BeginWalk(target); at != null; at = WalkOn(at))
            found.AddRange(at.SceneObject.Components.Where(type.IsInstanceOfType));
        return found;
    }

    /// <summary>Adds a component and enables it.</summary>
    public static Component? AddComponent(string comp, Transform? trans, string? path = null)
    {
        var added = AddComponentNew(comp, trans, path);
        (added as Behaviour)?.Enabled = true;
        return added;
    }

    public static Component? AddComponentNew(string comp, Transform? trans, string? path = null) =>
        GetTarget(trans, path)?.SceneObject.Add(comp);

    public static void SetComponentEnable(string comp_name, bool enable, Transform? trans, string? path = null) =>
        (GetTarget(trans, path)?.SceneObject.Get(comp_name) as Behaviour)?.Enabled = enable;

    public static void DestroyComponent(Component? comp)
    {
        if (comp != null) comp.DestroyNow();
    }

    public static void DestroyComponentByName(string? componentName, Transform? trans, string? path = null)
    {
        if (!string.IsNullOrEmpty(componentName)) GetTarget(trans, path)?.SceneObject.Get(componentName)?.DestroyNow();
    }

    /// <summary>A copy of the template at the parent's origin and on its layer.</summary>
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? template) => AddChild(parent, template, SetLayer);

    /// <summary>An empty rectangle of no size, with the scale (1, 1, 0).</summary>
    public static RectTransform? AddChild(RectTransform? parent)
    {
        if (parent == null)
        {
            Debuger.LogError("add child with null parent");
            return null;
        }
        var child = ZVUIManager.CreateElement<RectTransform>(parent)!;
        child.AnchoredPosition = Vector2.Zero;
        child.SizeDelta = Vector2.Zero;
        child.LocalRotation = Quaternion.Identity;
        child.LocalScale = new Vector3(1, 1, 0);
        child.SceneObject.Layer = parent.SceneObject.Layer;
        return child;
    }

    /// <summary>Moves the child to the parent's origin and onto its layer.</summary>
    public static void SetChild(SceneObject? parent, SceneObject? child)
    {
        if (parent == null || child == null) return;
        child.Transform.SetParent(parent.Transform, keepWorld: false);
        child.Transform.ResetLocal();
        SetLayer(parent.Layer, child.Transform);
    }

    public static RectTransform? CreateEmptyRectTransform(string name, Transform? parent)
    {
        if (GetRectTrans(parent) is not { } rect)
        {
            Debuger.LogError("CreateEmptyRectTransform Error: parent not found");
            return null;
        }
        var child = ZVUIManager.CreateElement<RectTransform>(rect)!;
        SetLayer(rect.SceneObject.Layer, child);
        child.Name = name;
        return child;
    }

    /// <summary>Destroys the children at once. It may be called from a callback of a child that is being destroyed already.</summary>
    public static void DestroyAllChilds(SceneObject? parent)
    {
        for (var going = 0; parent != null && going < parent.Transform.ChildCount;)
        {
            var child = parent.Transform.Child(going).SceneObject;
            child.DestroyNow();
            if (child != null) going++;
        }
    }

    public static void DestroyChildrenWhenFrameEnd(SceneObject? parent)
    {
        for (var i = 0; parent != null && i < parent.Transform.ChildCount; i++) parent.Transform.Child(i).SceneObject.Destroy();
    }

    public static void DestroySelf(Transform? trans) => GetTrans(trans)?.SceneObject.DestroyNow();

    /// <summary>Destroys the object at the end of the frame.</summary>
    public static void DestroyObj(EngineObject? obj)
    {
        if (obj != null) obj.Destroy();
    }

    public static void SendMessage(string msg, Transform? trans, string? path = null) => SendMessageWithParam(msg, null, trans, path);

    public static void SendMessageWithVector2Param(string msg, Vector2 value, Transform? trans, string? path = null) =>
        SendMessageWithParam(msg, value, trans, path);

    /// <summary>
    /// Calls a method by name on the target's components. It reaches only what scripts could call anyway, and the older kit's notices.
    /// Compiled code uses SceneObject.Send.
    /// </summary>
    public static void SendMessageWithParam(string msg, object? value, Transform? trans, string? path = null) =>
        GetTarget(trans, path)?.SceneObject.Send(msg, value,
            static (receiver, method) => s_kitNotices.Contains(method) || IsListed(receiver, method));

    /// <summary>Replaces the parameters of an object name: "[3][12]name".</summary>
    public static string SetParams(string name, int[] values) =>
        string.Concat(values.Select(value => string.Create(CultureInfo.InvariantCulture, $"[{value}]"))) + RemoveParams(name);

    public static string RemoveParams(string name) => name[(name.LastIndexOf(']') + 1)..];

    /// <summary>The numbers in the brackets of an object name. Throws if a bracket holds anything else.</summary>
    public static List<int> GetParams(string name)
    {
        var values = new List<int>();
        var digits = "";
        foreach (var c in name)
        {
            if (c == ']') values.Add(int.Parse(digits, CultureInfo.InvariantCulture));
            else digits = c == '[' ? "" : digits + c;
        }
        return values;
    }

    /// <summary>AddChild for both facades, each of which has its own layer hook.</summary>
    internal static SceneObject? AddChild(SceneObject? parent, SceneObject? template, Action<int, Transform?, string?> setLayer)
    {
        if (template == null) return null;
        if (parent == null) return template.Copy();
        var child = template.Copy(parent.Transform);
        child.Transform.ResetLocal();
        setLayer(parent.Layer, child.Transform, null);
        return child;
    }

    static SceneObject? GetComponentOwner(Transform? trans, string? path)
    {
        var target = GetTrans(trans, path);
        if (target == null && path != null) Debuger.LogError("path: " + path);
        return target?.SceneObject;
    }

    static bool IsListed(Component receiver, string method) => LuaManager.GameLua?.Classes.Lists(receiver.GetType(), method) ?? false;
}
