namespace Engine.Lua;

/// <summary>
/// An error raised by a script, or a C# exception that passed through one. The message ends with the Lua stack trace and the C# frames in
/// between.
/// </summary>
public sealed class LuaException(string message) : Exception(message);
