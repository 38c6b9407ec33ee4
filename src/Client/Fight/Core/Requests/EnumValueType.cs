namespace ZorvGame;

/// <summary>Whether a number is an amount or a fraction of the maximum.</summary>
enum EnumValueType { Value, Percent }
