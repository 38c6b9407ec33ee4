namespace Engine.UI.Controls;

/// <summary>
/// What may be typed into a field. A password shows as asterisks and can't be copied; it may be combined with one of the others.
/// </summary>
[Flags]
public enum ContentType : byte { Standard = 0, Integer = 1, Decimal = 2, Alphanumeric = 4, Password = 8 }
