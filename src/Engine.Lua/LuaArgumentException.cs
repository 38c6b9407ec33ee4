namespace Engine.Lua;

/// <summary>
/// Thrown when a script passes a value of the wrong type. Index is its Lua stack index, or 0 if no single value is at fault.
/// </summary>
sealed class LuaArgumentException(int index, string problem) : Exception(problem)
{
    public int Index => index;

    /// <summary>The member's name for the message, if it differs from the Lua function's name.</summary>
    public string? Member { get; set; }

    /// <summary>Where C# failed for want of the value, in lines that follow the message.</summary>
    public string? Trace { get; init; }
}
