namespace Engine.Lua;

/// <summary>
/// Put it on an enum that a method takes where another overload takes a number. Its values then reach scripts as objects of their own,
/// which are equal to each other but to no number. The values of other enums are plain numbers.
/// </summary>
[AttributeUsage(AttributeTargets.Enum)]
public sealed class DistinctInLuaAttribute : Attribute;
