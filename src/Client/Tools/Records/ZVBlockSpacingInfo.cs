namespace Client.Tools.Records;

/// <summary>The gap between two blocks that lie one above the other.</summary>
sealed record ZVBlockSpacingInfo(string upId = "", string downId = "", float spacing = 0);
