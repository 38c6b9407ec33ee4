namespace Engine.UI.Texts;

/// Where a text lies in its rectangle: three columns to each of three rows.
public enum TextAnchor : byte
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}
