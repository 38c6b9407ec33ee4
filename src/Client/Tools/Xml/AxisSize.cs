using Client.UI.Framework.Xml;

namespace Client.Tools.Xml;

/// <summary>An element's size along one axis: what "sz" asks for, and what the element gets.</summary>
struct AxisSize(ZVUISizeType type, float asked)
{
    readonly float _asked = asked;
    ZVUISizeType _type = type;

    /// <summary>What the element gets. On an axis that fills the parent, it is known once the element is decorated.</summary>
    public float Length = asked;

    public readonly bool Fills => _type == ZVUISizeType.ExpandFill;

    public readonly bool FillsWholeParent => _type == ZVUISizeType.FillParent;

    /// <summary>Whether the layout decides.</summary>
    public readonly bool IsAuto => Fills || (_type == ZVUISizeType.Auto && Length <= 0);

    /// <summary>Takes the usual length, if "sz" gives none.</summary>
    public void TakeUsual(float length)
    {
        if (_type != ZVUISizeType.Auto) return;
        _type = ZVUISizeType.Constant;
        Length = length;
    }

    /// <summary>Takes the length of the element's graphics, unless it fills the parent.</summary>
    public void TakeGraphics(float length)
    {
        if (!Fills) Length = length;
    }

    /// <summary>
    /// Returns whether the element's layout is to fill the parent. One from a style may do so already. "sz" asks for room to be left free
    /// there by a negative number.
    /// </summary>
    public bool Fill(bool layoutFills, ref float padding, AxisSize? parent)
    {
        if (Fills) padding = -_asked;
        if (Fills || layoutFills) Length = parent?.Length ?? Length;
        return Fills || layoutFills;
    }
}
