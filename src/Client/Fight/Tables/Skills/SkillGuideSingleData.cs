using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>A tutorial prompt that points at a hero's skill button.</summary>
sealed class SkillGuideSingleData
{
    [Column(0)] public int MapId;
    [Column(1)] public int HeroType;
    [Column(2)] public int Times;                       // which of the hero's guides this is, counted from 1
    [Column(3)] public bool StopAll;                    // the pause also stops the engine's time
    [Column(4)] public string GuideText = "";
    [Column(5, Names = eAC_CsvTextInfoCfg)] public int TextID;
}
