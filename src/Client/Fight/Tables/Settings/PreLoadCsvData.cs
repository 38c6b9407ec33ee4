namespace ZorvGame;

sealed class PreLoadCsvData
{
    [Column(0)] public string bz = "";                  // a remark
    [Column(1)] public int Index;
    [Column(2)] public int Type;

    // Each is a list such as "note:name|note:name", with names from the resource list.
    [Column(3)] public string modelResId = "";
    [Column(4)] public string skillResId = "";
    [Column(5)] public string soundResId = "";
}
