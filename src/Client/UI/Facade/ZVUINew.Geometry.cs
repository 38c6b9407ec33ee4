using System.Numerics;
using Client.UI.Framework;
using Client.UI.Widgets.Layout;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Facade;

/// <summary>Places, sizes and layout.</summary>
static partial class ZVUINew
{
    public static Vector2 GetRectTransformSize(Transform? trans, string? path) => ZVUIUtils.GetSize(GetTrans(trans, path) as RectTransform);

    /// <summary>Sets the size delta, which is the size only where the anchors coincide.</summary>
    public static void SetRectTransformSize(float width, float height, Transform? trans, string? path)
    {
        if (GetTrans(trans, path) is RectTransform rect) rect.SizeDelta = new Vector2(width, height);
    }

    /// <summary>Lays out the whole tree below trans.</summary>
    public static void UpdateView(Transform? trans) => ZVUILayout.UpdateView(trans as RectTransform);

    public static void SetDirty(Transform? trans, string? path)
    {
        if (!CheckCompFail(ref trans, path, out RenderContainer? container)) container.m_is_dirty = true;
    }
}
