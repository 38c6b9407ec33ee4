namespace Engine.Lua;

/// <summary>Finds a module for `require` and returns its source, or null. It may rewrite the name, which stack traces then show.</summary>
public delegate byte[]? ModuleFinder(ref string name);
