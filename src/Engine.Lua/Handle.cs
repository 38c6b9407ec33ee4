namespace Engine.Lua;

/// <summary>
/// The start of a Lua value that is a C# one: its class, and the slot of its object. A small struct has no object;
/// it lies behind this, and the slot is Inline minus the number of its type.
/// </summary>
struct Handle
{
    public const int Inline = -1;

    /// <summary>The last number that was given to a type.</summary>
    public static int LastType;

    public int Class, Slot;
}
