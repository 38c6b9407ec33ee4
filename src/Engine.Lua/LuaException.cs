namespace Engine.Lua;

/// <summary>
/// An error that a script raised, or one of ours that came back through a script.
/// The message ends with the Lua stack, below it those of the C# calls in between.
/// </summary>
public sealed class LuaException(string message) : Exception(message);
