namespace Engine.UI.Controls;

/// <summary>What may be typed into a field. A password shows as asterisks and can't be copied.</summary>
public enum ContentType : byte { Standard, Integer, Decimal, Alphanumeric, Password }
