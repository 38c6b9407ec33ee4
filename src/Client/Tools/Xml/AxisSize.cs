using Client.UI.Framework.Xml;

namespace Client.Tools.Xml;

/// <summary>An element's size along one axis: what "sz" asks for, and what the element gets.</summary>
struct AxisSize(ZVUISizeType type, float asked)
{
    readonly float _asked = asked;
    ZVUISizeType _type = type;

    /// <summary>What the element gets. If that depends on the parent, it is known once the element is decorated.</summary>
    public float Length = asked;

    /// <summary>"f" in "sz": it takes the room that its parent's layout leaves.</summary>
    public readonly bool TakesFreeRoom => _type == ZVUISizeType.ExpandFill;

    /// <summary>"p" in "sz": it is as long as its parent, whatever else is there.</summary>
    public readonly bool MatchesParent => _type == ZVUISizeType.FillParent;

    /// <summary>Whether the layout decides.</summary>
    public readonly bool IsAuto => TakesFreeRoom || (_type == ZVUISizeType.Auto && Length <= 0);

    /// <summary>Takes the usual length, if "sz" gives none.</summary>
    public void TakeUsual(float length)
    {
        if (_type != ZVUISizeType.Auto) return;
        _type = ZVUISizeType.Constant;
        Length = length;
    }

    /// <summary>Takes the length of the element's graphics, unless it takes the free room.</summary>
    public void TakeGraphics(float length)
    {
        if (!TakesFreeRoom) Length = length;
    }

    /// <summary>How much of the free room it leaves: 20 units for "-20f".</summary>
    public readonly float PaddingOr(float usual) => TakesFreeRoom ? -_asked : usual;
}
