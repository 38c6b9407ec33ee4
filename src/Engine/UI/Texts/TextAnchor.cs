namespace Engine.UI.Texts;

/// <summary>The alignment of a text in its rectangle, as three rows of three columns.</summary>
public enum TextAnchor : byte
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}
