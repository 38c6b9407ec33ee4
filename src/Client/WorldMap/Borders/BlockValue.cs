namespace Client.WorldMap.Borders;

/// <summary>Who holds a block.</summary>
/// <param name="Aid">The alliance's id.</param>
/// <param name="SvrSeq">The sequence number of the server data that set it.</param>
readonly record struct BlockValue(long Aid, long SvrSeq, DisplayType DisplayType);
