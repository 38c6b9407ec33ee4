namespace Engine.Lua;

/// <summary>A script gave a value of the wrong kind, at this index of the Lua stack; 0 if it isn't about one value.</summary>
sealed class LuaArgumentException(int index, string problem) : Exception(problem)
{
    public int Index => index;

    /// <summary>What was called, where that isn't the name of the Lua function.</summary>
    public string? Member { get; set; }
}
