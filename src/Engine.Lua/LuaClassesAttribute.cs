namespace Engine.Lua;

/// Lists the types that scripts may use; nothing else of .NET exists for them. Stands on a static partial class, one for each
/// folder, which gets a method AddTo(LuaEnv). Scripts see the public members of a listed type, inherited ones too, except
/// generic methods, events and what `object` has. A delegate type that is listed can be made by LuaFunction.As.
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class LuaClassesAttribute(params Type[] types) : Attribute
{
    public Type[] Types => types;

    /// Where scripts find these classes: "cctween" for cctween.Name. Without it, a class stands under its own name.
    public string? Under { get; set; }

    /// The names of the only members that scripts see, with blanks between.
    public string? Only { get; set; }

    /// The names of members that scripts don't see, with blanks between.
    public string? Except { get; set; }
}
