namespace ZorvGame;

/// <summary>
/// One creature's use of one skill, as the steps of a cast hand it on. It copies the rows out of the record, which must be filled,
/// because a nested hit may refill that record.
/// </summary>
readonly struct Cast(CCreature caster, CSkillInfo info)
{
    public readonly CCreature Caster = caster;
    public readonly CSkillInfo Info = info;
    public readonly SkillCsvInfo Row = info.Row!;
    public readonly SkillDataCsvInfo Data = info.Data!;
    public readonly CTarDepParams Request = caster.GetTarDepParams(info.mSkillId);

    public int SkillId => Row.Id;

    /// <summary>Takes up a cast that has begun earlier. Null if the caster has left, or has no record of the skill with a logic.</summary>
    public static CSkillDataLogic? Resume(CCreature? caster, int skillId, out Cast cast)
    {
        var info = caster?.GetSkillInfo(skillId);
        var logic = info?.GetDataLogic();
        cast = logic == null ? default : new Cast(caster!, info!);
        return logic;
    }
}
