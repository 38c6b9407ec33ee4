namespace Client.UI.Framework.Xml;

/// <summary>How one axis of an element gets its size.</summary>
enum ZVUISizeType
{
    Constant,

    /// <summary>No size is given, so the layout decides.</summary>
    Auto,

    FillParent,

    /// <summary>It takes the room that its parent's layout leaves, plus the given number.</summary>
    ExpandFill,
}
