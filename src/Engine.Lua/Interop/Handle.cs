namespace Engine.Lua.Interop;

/// <summary>
/// The header of a userdata that wraps a C# value: its class id and its slot in ObjectTable. A struct without references is stored inline
/// after the header instead, and Slot is then Inline minus its type number.
/// </summary>
struct Handle
{
    public const int Inline = -1;

    /// <summary>The last type number that was assigned.</summary>
    public static int LastType;

    public int Class, Slot;
}
