/*
 * Defines the build errors for members that can't be shown to scripts and for unknown names in
 * [LuaClasses], each with its own ID.
 */
using Microsoft.CodeAnalysis;

namespace Engine.Lua.Generator;

static class Problems
{
    const string Remedy = "make it internal, or name it in Except of [LuaClasses]";

    public static readonly DiagnosticDescriptor CantPass = Error("LUA001",
        "{0} can't be given to scripts, because {1} can't pass between C# and Lua: " + Remedy);

    public static readonly DiagnosticDescriptor Alike = Error("LUA002",
        "{0} has the overloads {1} and {2}, which look the same to a script. For one of them, " + Remedy);

    public static readonly DiagnosticDescriptor NoSuchMember = Error("LUA003", "{0} has no member {1}, which [LuaClasses] names");

    /// <summary>
    /// The text is both title and message format, so whoever reports the error must pass arguments
    /// in the order of its placeholders.
    /// </summary>
    static DiagnosticDescriptor Error(string id, string text) => new(id, text, text, "Lua", DiagnosticSeverity.Error, true);
}
