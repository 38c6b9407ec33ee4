namespace Engine.Objects;

/// Marks a property or field of a component that templates set and copies take along.
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class SettingAttribute : Attribute;
