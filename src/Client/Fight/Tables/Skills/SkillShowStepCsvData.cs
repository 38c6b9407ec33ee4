using System.Numerics;
using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>One step of a skill's presentation. Times are in milliseconds.</summary>
sealed class SkillShowStepCsvData
{
    public const int CasterStep = 1, HitStep = 2, FlyStep = 3, FlyHitStep = 4;

    [Column(0)] public int skillID;                     // a skill's ShowId
    [Column(1, IsRead = false)] public string name = "";
    [Column(2, IsRead = false)] public string skillName = "";
    [Column(3)] public int step;
    [Column(4)] public string animId = "";
    [Column(5, Names = eAC_CsvEffectCfg)] public int effectId;
    [Column(6)] public SBindPont.eBindType bindPoint;
    [Column(7)] public int startTime;
    [Column(8)] public int endTime;
    [Column(9)] public int flySpeed;                    // world units a second
    public string angle = "";
    public Vector3 vAngle;                              // its y turns the flying object's direction
    [Column(11, Cell.NumberIsOne)] public bool server_needFly;          // the battle logic creates a flying object
    [Column(12)] public int stayTime;
    [Column(13)] public float curveVal;
    [Column(14)] public bool mustPlayAni;
    [Column(15, Names = eAC_CsvEffectCfg)] public int effectIdOnMetal;  // replaces the hit effect on vehicles
    [Column(16)] public bool correctPos;                // the flight starts where the caster is by then
    public Dictionary<int, int>? effectDic;             // no column feeds it

    [Column(10, Cell.UnderscoreVector, Name = nameof(angle))]
    string AngleCell
    {
        get => CustomMath.Vectro3ToStr(vAngle);
        set
        {
            vAngle = CustomMath.GetVector3(value);
            angle = value;
        }
    }

    (string Text, int[] Ids)? _animIds;

    /// <summary>The alternatives in animId, which separates them with "|". One that is no number reads as 0.</summary>
    public int[] AnimIds
    {
        get
        {
            if (_animIds?.Text != animId) _animIds = (animId, Array.ConvertAll(animId.Split('|'), CellText.ToInt));
            return _animIds.Value.Ids;
        }
    }

    public SkillShowStepCsvData Clone() => (SkillShowStepCsvData)MemberwiseClone();
}
