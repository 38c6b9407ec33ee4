/*
 * Describes one battle map: its size, scene, hero start, mini map and loading pictures. Plain
 * cells fill fields directly, and the start position goes through CreatePosCell, which checks the
 * number of parts. CsvMapCfg reuses these objects across loads, so a reference held elsewhere sees
 * the new values.
 */
using System.Numerics;
using static ZorvGame.eAllCSV;

namespace ZorvGame;

sealed class MapListCsvInfo
{
    [Column(0)] public int m_MapId;
    [Column(1, Names = eAC_CsvSceneCfg)] public int m_CId;
    [Column(2, IsRead = false)] public string m_Name = "";
    [Column(3)] public string m_MonsterPath = "";
    [Column(4)] public int m_MapWidth;
    [Column(5)] public int m_MapHight;
    public Vector2 m_createPos;                         // where the player's hero starts, in logic units
    [Column(7)] public int m_createDir;
    [Column(8, Names = eAC_CsvTextureCfg)] public int Mini_ResId;
    [Column(9)] public float Mini_MinPosX;
    [Column(10)] public float Mini_MinPosY;
    [Column(11)] public float Mini_SizeX;
    [Column(12)] public float Mini_SizeY;
    [Column(13)] public bool isMasterLockHP;
    [Column(14)] public bool ShowWeakGuide;
    [Column(15, Cell.Semicolons, Names = eAC_CsvTextureCfg)] public int[] LoadingBG = [];
    [Column(16)] public bool MasterCanMoveShoot;
    [Column(17)] public bool ShowBossHPByTL;            // the boss's bar waits for a timeline
    [Column(18)] public bool DoubleBoss;

    [Column(6, Cell.Pair, Name = nameof(m_createPos))]
    float[] CreatePosCell
    {
        set
        {
            // The parts 3 and 4 give the position (3, 4). An empty array changes nothing and logs
            // nothing; one or three parts are logged and also leave m_createPos as it was.
            if (value is [var x, var y]) m_createPos = new Vector2(x, y);
            else if (value.Length > 0) TableLog.Error("maplist CreatePos配置错误");
        }
    }
}
