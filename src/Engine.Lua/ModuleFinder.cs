namespace Engine.Lua;

/// Finds a module for `require`: returns its text, or null if it has none. Traces show the name, which it may rewrite.
public delegate byte[]? ModuleFinder(ref string name);
