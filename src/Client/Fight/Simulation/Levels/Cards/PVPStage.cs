namespace ZorvGame;

/// <summary>A card battle is stepped only while it is running.</summary>
enum PVPStage { Running, ResultAnimation, Skip }
