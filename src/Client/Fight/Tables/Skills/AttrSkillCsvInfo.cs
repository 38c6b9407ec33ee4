namespace ZorvGame;

/// <summary>A passive skill that raises one property of its hero.</summary>
sealed class AttrSkillCsvInfo
{
    [Column(0)] public int SkillId;
    [Column(1)] public int Prop;                        // a CreatureProp id
    [Column(2)] public AttrEffectType Type;
    [Column(3, Cell.Bars)] public int[] Value = [];     // by skill level
}
