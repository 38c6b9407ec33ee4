namespace Engine.UI.Texts;

/// <summary>Where a text lies in its rectangle: three columns to each of three rows.</summary>
public enum TextAnchor : byte
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}
