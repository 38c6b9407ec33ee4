namespace Engine.Lua;

/// <summary>
/// Lists the types that scripts may use; nothing else of .NET exists for them. Stands on a static partial class, one for each
/// folder, which gets a method AddTo(LuaEnv). Scripts see the public members of a listed type, inherited ones too, except
/// generic methods, events and what `object` has. A delegate type that is listed can be made by LuaFunction.As.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class LuaClassesAttribute(params Type[] types) : Attribute
{
    public Type[] Types => types;

    /// <summary>Where scripts find these classes: "cctween" for cctween.Name. Without it, a class stands under its own name.</summary>
    public string? Under { get; set; }

    /// <summary>The names of the only members that scripts see, with blanks between.</summary>
    public string? Only { get; set; }

    /// <summary>The names of members that scripts don't see, with blanks between.</summary>
    public string? Except { get; set; }
}
