using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>What the boss panel shows of a monster.</summary>
sealed class BossInfoCsvData
{
    [Column(0)] public int Index;                       // the monster
    [Column(1, Names = eAC_CsvTextureCfg)] public int IconId;
    [Column(2)] public string Level = "";
    [Column(3)] public string Name = "";
    [Column(4, Names = eAC_CsvTextInfoCfg)] public int NameIndex;
}
