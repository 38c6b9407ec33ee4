namespace Engine.Objects;

/// <summary>Marks a component's property or field as one that templates can set and that SceneObject.Copy copies.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class SettingAttribute : Attribute;
