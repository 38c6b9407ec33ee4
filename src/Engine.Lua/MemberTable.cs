namespace Engine.Lua;

/// The members of a class's objects, or of the class itself.
sealed class MemberTable
{
    /// Those that the class declares.
    public Dictionary<string, LuaMember> Own { get; } = [];

    /// Those that scripts have used, inherited ones too, by the address of their name: Lua keeps one copy of each short text.
    public Dictionary<nint, LuaMember> Known { get; } = [];
}
