namespace ZorvGame;

/// <summary>
/// One tag of a rich text. Position and length include its brackets. The value is its argument, or null for tags that take none.
/// </summary>
readonly record struct RtfParsedItem(int pos, int length, ERTF_Type type, string? value);
