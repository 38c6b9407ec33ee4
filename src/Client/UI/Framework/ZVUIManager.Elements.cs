/*
 * Builds one inactive template for each supported element type, copies it on demand, and attaches
 * or clears objects below the canvas root. CreateBaseComponents must run before CreateElement,
 * which looks its template up by type in m_baseComponents and returns null for a type that isn't
 * there. The templates sit in a holder under the root, and IsUISysObject recognises that holder by
 * name, so DestroyAll leaves it in place.
 */
using System.Numerics;
using Client.UI.Framework.Older;
using Client.UI.Widgets;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Client.UI.Framework;

/// <summary>Making and removing the objects below the root.</summary>
sealed partial class ZVUIManager
{
    const string BaseComponentsName = "BaseComponents";

    /// <summary>What CreateElement can make.</summary>
    static readonly (Type Kind, string Name)[] s_elementKinds =
    [
        (typeof(RectTransform), "RectTransform"),
        (typeof(Image), "Image"),
        (typeof(RawImage), "RawImage"),
        (typeof(Text), "Text"),
        (typeof(ZVUIImgText), "Text"),
        (typeof(RectMask), "Mask"),
    ];

    /// <summary>
    /// Keyed by exact type, so Text and ZVUIImgText have separate templates, though both objects
    /// are named "Text".
    /// </summary>
    readonly Dictionary<Type, RectTransform> m_baseComponents = [];

    /// <summary>Puts t at the origin of the parent, or of the root, and on the root's render layer.</summary>
    public static void AddChild(RectTransform? t, RectTransform? parent)
    {
        if (root is not { } canvas) return;
        if (t == null)
        {
            Log.Error("ui", "can't add nil child to parent !");
            return;
        }
        UiUtil.SetParent(t, parent.OrNull() ?? canvas);
        // A hidden object that has children keeps its layer; a childless one, or a shown one,
        // takes the root's.
        if (t.ChildCount == 0 || t.SceneObject.Active) ZVUIUtils.SetLayer(t.SceneObject, canvas.SceneObject.Layer);
    }

    /// <summary>A new element of size 0 below the parent, or below the root.</summary>
    public static T? CreateElement<T>(RectTransform? parent = null) where T : Component
    {
        var manager = Instance;
        if (!manager.m_baseComponents.TryGetValue(typeof(T), out var template) || template == null)
        {
            Log.Error("ui", $"un registered '{typeof(T).Name}' base type");
            return null;
        }
        var element = template.SceneObject.Copy(parent.OrNull() ?? manager.m_root);
        ((RectTransform)element.Transform).SizeDelta = Vector2.Zero;
        element.Active = true;
        return element.Get<T>();
    }

    /// <summary>Destroys the view layers with their windows, and all else below the root but its system objects.</summary>
    public static void DestroyAll(bool immediate)
    {
        if (root is not { } canvas) return;
        // Counts down, because an immediate destroy shifts the later siblings to lower indexes.
        for (var i = canvas.ChildCount - 1; i >= 0; i--)
        {
            if (i >= canvas.ChildCount || IsUISysObject(canvas.Child(i) as RectTransform)) continue;
            if (immediate) canvas.Child(i).SceneObject.DestroyNow();
            else canvas.Child(i).SceneObject.Destroy();
        }
    }

    /// <summary>
    /// Only a direct child of the root qualifies; a deeper object with the same name doesn't.
    /// </summary>
    public static bool IsUISysObject(RectTransform? t) =>
        t != null && root != null && t.Parent == root && t.Name is CameraName or BaseComponentsName or ZVUIStylePool.ObjectName;

    void CreateBaseComponents()
    {
        // The old holder goes at once, so that a second call leaves one set of templates.
        m_root.Find(BaseComponentsName)?.SceneObject.DestroyNow();
        m_baseComponents.Clear();
        var holder = RectTransform.Create(BaseComponentsName, m_root);
        holder.AnchoredPosition = new Vector2(10000, 0);
        holder.SiblingIndex = 1;
        foreach (var (kind, name) in s_elementKinds)
        {
            var template = RectTransform.Create(name, holder);
            m_baseComponents[kind] = template;
            template.SceneObject.Active = false;
            // The object has its RectTransform from the start, so only the other kinds are added.
            if (kind != typeof(RectTransform)) template.SceneObject.Add(kind);
        }
    }
}
