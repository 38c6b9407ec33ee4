namespace Engine.Lua;

/// <summary>
/// Lists the types that scripts may use; they can reach nothing else of .NET. Put it on a static partial class, one for each folder, which
/// then gets a generated AddTo(LuaEnv). Scripts see a listed type's public members, including inherited ones, except generic methods,
/// events and the members of `object`. Listing a delegate type enables LuaFunction.As for it.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class LuaClassesAttribute(params Type[] types) : Attribute
{
    public Type[] Types => types;

    /// <summary>The Lua namespace of these classes: "cctween" gives cctween.Name. By default they are globals.</summary>
    public string? Under { get; set; }

    /// <summary>If set, scripts see only these members. Separate the names with spaces.</summary>
    public string? Only { get; set; }

    /// <summary>Members to hide from scripts. Separate the names with spaces.</summary>
    public string? Except { get; set; }
}
