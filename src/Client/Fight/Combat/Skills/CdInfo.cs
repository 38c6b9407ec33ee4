namespace ZorvGame;

/// <summary>A cooldown: its id, its length in milliseconds after acceleration, and the frame in which it started.</summary>
readonly record struct CdInfo(int id, long tm, int sframeIndex);
