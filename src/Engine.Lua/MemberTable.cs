namespace Engine.Lua;

/// <summary>The members of a class's objects, or of the class itself.</summary>
sealed class MemberTable
{
    /// <summary>Those that the class declares.</summary>
    public Dictionary<string, LuaMember> Own { get; } = [];

    /// <summary>Those that scripts have used, inherited ones too, by the address of their name: Lua keeps one copy of each short text.</summary>
    public Dictionary<nint, LuaMember> Known { get; } = [];
}
