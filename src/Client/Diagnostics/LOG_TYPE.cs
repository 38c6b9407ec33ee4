namespace Client.Diagnostics;

/// <summary>Marks the lines of the behaviour log's debug cache. Records are the same for every value.</summary>
enum LOG_TYPE { DEBUG, CB, TYPE_COUNT }
