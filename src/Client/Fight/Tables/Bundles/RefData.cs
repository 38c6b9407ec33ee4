namespace ZorvGame;

sealed class RefData
{
    [Column(0)] public string assetName = "";
    [Column(1)] public int refCount;
    [Column(2)] public int resSize;
    [Column(3)] public int totalSize;
    [Column(4)] public bool useDependent;
}
