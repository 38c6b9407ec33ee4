namespace ZorvGame;

/// <summary>One asset of the fight game, as its resource list describes it.</summary>
sealed class ResInfo
{
    public const string PKG_NAME = "fightgame";

    [Column(0)] public int nResID;
    [Column(1)] public string strName = "";             // the asset's name inside its bundle
    [Column(2)] public string strUrl = "";              // its path below the package, without an ending
    [Column(3)] public string iType = "";               // selects the resource class
    [Column(4)] public int m_size;                      // its weight in a scene's loading progress
    [Column(5)] public bool m_bDepend;                  // other bundles must be loaded first
    [Column(6)] public string bz = "";                  // a remark; only the table form has it

    public string GetAssetPath() => PKG_NAME + "/" + strUrl;
}
