namespace Engine.Lua;

/// <summary>The instance members or the static members of a class.</summary>
sealed class MemberTable
{
    /// <summary>The members that the class itself declares.</summary>
    public Dictionary<string, LuaMember> Own { get; } = [];

    /// <summary>
    /// A cache of the members that scripts have used, including inherited ones. The key is the address of the name's interned Lua string.
    /// </summary>
    public Dictionary<nint, LuaMember> Known { get; } = [];
}
