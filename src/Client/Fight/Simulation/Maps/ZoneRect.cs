namespace ZorvGame;

/// <summary>A rectangle of zones, both ends included.</summary>
readonly record struct ZoneRect(int FirstColumn, int FirstRow, int LastColumn, int LastRow);
