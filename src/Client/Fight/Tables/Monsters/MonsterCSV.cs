using static ZorvGame.eAllCSV;

namespace ZorvGame;

sealed class MonsterCSV
{
    [Column(0)] public int ID;
    [Column(1, IsRead = false)] public string Name = "";
    [Column(2)] public string strRemark = "";           // the name on the head bar
    [Column(3)] public int Type = 2;                    // an eMonsterType; only 1 has a head bar
    [Column(4)] public float VolRatio;                  // the scale of the view
    [Column(5, Names = eAC_CsvMonsterAICfg)] public int lai;
    [Column(6)] public int lCamp;
    [Column(7, IsResource = true)] public int nNpcModelID;
    [Column(8)] public int lMaxHp;
    [Column(9)] public int lMoveSpeed;
    [Column(10, Cell.Bars, Names = eAC_CsvSkillCfg)] public List<int> lSkill = [];
    [Column(11)] public float Length;
    [Column(12)] public float Width;
    [Column(13)] public int PatrolId;                   // a group of the points table
    [Column(14, Cell.NumberIsOne)] public bool bIsBarrier;
    [Column(15)] public int Attack;
    [Column(16)] public int Defence;
    [Column(17, Names = eAC_CsvEffectCfg)] public int DieEffect;
    [Column(18, Names = eAC_CsvSkillCfg)] public int DieSkill;
    [Column(19)] public int DieLeaveTime;               // how long the body stays
    [Column(20)] public int EnergyWorth;
    [Column(21)] public float HPHeight;                 // the height of the head bar
    [Column(22)] public bool IsBoss;
    [Column(23)] public int CriticalRate;
    [Column(24)] public int CriticalAddPer;
    [Column(25)] public int EnergyMax;
    [Column(26)] public int EnergyHitEarn;
    [Column(27)] public int RageHpPercent;              // the health at which the AI turns to its rage skills
    [Column(28, Names = eAC_CsvSkillCfg)] public int RageSkillId;
    [Column(29)] public int BossFightSec;               // after this many milliseconds a boss gains BossFightAtk
    [Column(30)] public int BossFightAtk;
    [Column(31)] public bool CanBeLock;                 // the player can focus it
    [Column(32)] public bool ShowInMipMap;
    [Column(33)] public int RageAttackID;               // the index of the hero whom a raging boss goes for
    [Column(34)] public int BornAction;                 // the birth animation, if the placement gives none
    [Column(35)] public int FaintPercent;
    [Column(36, Names = eAC_CsvEffectCfg)] public int BornEffect;

    /// <summary>The copy shares the skill list.</summary>
    public MonsterCSV Clone() => (MonsterCSV)MemberwiseClone();
}
