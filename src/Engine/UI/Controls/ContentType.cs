namespace Engine.UI.Controls;

/// What may be typed into a field. A password shows as asterisks and can't be copied.
public enum ContentType : byte { Standard, Integer, Decimal, Alphanumeric, Password }
