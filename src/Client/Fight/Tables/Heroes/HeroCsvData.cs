using System.Numerics;
using static ZorvGame.eAllCSV;

namespace ZorvGame;

sealed class HeroCsvData
{
    [Column(0)] public int Id;
    [Column(1)] public string Name = "";
    [Column(2, Names = eAC_CsvTextureCfg)] public int IconRes;
    [Column(3, IsResource = true)] public int SkinID;
    [Column(4)] public int TauntRatio;                  // the living hero with the highest one draws the enemies
    [Column(5, Cell.Doubled)] public Vector3 FollowPos;
    [Column(6, Cell.Doubled)] public float ToFollowDis; // beyond it a companion catches up
    [Column(7, Cell.Doubled)] public float ScanDis;
    [Column(8)] public int HeadType;                    // the kind of head bar
    [Column(9)] public int CriticalRate;
    [Column(10)] public int Speed;
    [Column(11)] public int EnergyMax;
    [Column(12)] public int EnergyHitEarn;
    [Column(13)] public int CriticalAddPer;
    [Column(14)] public int EnergyUnderAttack;
    [Column(15, Cell.Bars)] public int[] TriggerPassiveCount = [];      // by skill level
    [Column(16, Names = eAC_CsvSoundCfg)] public int DeadSound;
    [Column(17)] public int PSkillUnLockLev;
    [Column(18)] public int PSkillBuffId;
    [Column(19)] public int PSkillType;
    [Column(20)] public int EnergyBeKilled;
    [Column(21)] public int HeroRPGType;
    [Column(22)] public int NumericLimit;

    /// <summary>The follow offset of the hero's role; each start of a battle sets it.</summary>
    public Vector3 FollowPos1;

    public int GetTriggerPassiveCountBySkillLv(int level) => LevelValues.At(TriggerPassiveCount, level, int.MaxValue);
}
