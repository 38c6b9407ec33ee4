using System.Numerics;
using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>A monster that stands on a map from the start.</summary>
sealed class CSVSceneMon
{
    [Column(0)] public int nSceneId;                    // the map
    [Column(1)] public int nGUID;
    [Column(2, Names = eAC_CsvMonsterCfg)] public int nMonsterID;
    [Column(3, Cell.Doubled)] public Vector3 pos;
    [Column(4)] public float fDir;
    [Column(5, Cell.Vector, ReadEmptyAs = "1;1;1")] public Vector3 scale;
    [Column(6)] public float len;
    [Column(7)] public float width;
    [Column(8)] public int SpecialId;
    [Column(9)] public int BornAnimId;                  // 0 or less takes the monster's BornAction
    [Column(10)] public int WaveId;
}
