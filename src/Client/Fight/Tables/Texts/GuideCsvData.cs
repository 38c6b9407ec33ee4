namespace ZorvGame;

sealed class GuideCsvData
{
    [Column(0, IsResource = true)] public int Index;    // the guide's view
    [Column(1)] public int DestroyTime;                 // how long it stays, in milliseconds of a frame timer
}
