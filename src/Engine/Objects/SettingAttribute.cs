namespace Engine.Objects;

/// <summary>Marks a property or field of a component that templates set and copies take along.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class SettingAttribute : Attribute;
