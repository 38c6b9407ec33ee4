namespace ZorvGame;

/// <summary>
/// The values that the steps of one cast pass along. The CSkillInfo must be filled. Its rows are copied, because a nested hit may
/// refill it.
/// </summary>
readonly struct Cast(CCreature caster, CSkillInfo info)
{
    public readonly CCreature Caster = caster;
    public readonly CSkillInfo Info = info;
    public readonly SkillCsvInfo Row = info.Row!;
    public readonly SkillDataCsvInfo Data = info.Data!;
    public readonly CTarDepParams Request = caster.GetTarDepParams(info.mSkillId);

    public int SkillId => Row.Id;

    /// <summary>
    /// Rebuilds a cast that began earlier, and returns its logic. Null if the caster has left, never
    /// cast the skill, or its logic is unknown.
    /// </summary>
    public static CSkillDataLogic? Resume(CCreature? caster, int skillId, out Cast cast)
    {
        var info = caster?.GetSkillInfo(skillId);
        var logic = info?.GetDataLogic();
        cast = logic == null ? default : new Cast(caster!, info!);
        return logic;
    }
}
