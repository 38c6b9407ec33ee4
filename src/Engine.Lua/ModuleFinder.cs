namespace Engine.Lua;

/// <summary>Finds a module for `require`: returns its text, or null if it has none. Traces show the name, which it may rewrite.</summary>
public delegate byte[]? ModuleFinder(ref string name);
