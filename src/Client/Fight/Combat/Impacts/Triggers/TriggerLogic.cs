namespace ZorvGame;

/// <summary>
/// Watches one of its holder's hooks, and applies further impacts when its condition holds. Nothing is sent for a caster who has left.
/// </summary>
abstract class TriggerLogic : CImpactLogic
{
    const int SkillIDArr = 0;
    const int LastParam = 4;

    /// <summary>When an impact with an ActiveMode parameter acts.</summary>
    protected enum ActiveMode { All, OnlyOnActive, OnlyOnInterval }

    /// <summary>Whether the list in parameter 0 names the skill.</summary>
    protected static bool IsListed(CImpact impact, int skillId) => impact.GetImpactParamArr(SkillIDArr).Contains(skillId);

    protected static bool ActsAt(CImpact impact, int modeIndex, ActiveMode moment) =>
        (ActiveMode)impact.GetImpactParam(modeIndex) is var mode && (mode == ActiveMode.All || mode == moment);

    /// <summary>
    /// Rolls a number below the range, and succeeds if the chance is at least that. So even a chance of 0 succeeds on a roll of 0.
    /// </summary>
    protected static bool Holds(int chance, CCreature me, int range = CombatConst.NUMERICAL_RATIO) =>
        chance >= me.Map.ServerManager.GetRand(0, range, RandomTag.General);

    /// <summary>Whether a hit would leave a creature less health than the threshold. A threshold equal to whole means 100 %.</summary>
    protected static bool FallsBelow(CCreature creature, int damage, int threshold, int whole = CombatConst.NUMERICAL_RATIO) =>
        (creature.GetMaxHP() is not 0 and var max ? ((long)creature.GetHP() - damage) * whole / max : 0) < threshold;

    /// <summary>Applies the impacts that a run of parameters names at the impact's level, in the holder's name.</summary>
    protected static void AddBuffs(CImpact impact, CCreature me, CCreature receiver, int first, int last = LastParam)
    {
        var level = impact.GetLevel();
        for (var index = first; index <= last; index++) CreateImpactByImpact(impact.GetImpactParam(index, level), impact, me, receiver);
    }

    /// <summary>Applies one impact in the caster's name.</summary>
    protected static void AddCastersBuff(int impactId, CImpact impact, CCreature receiver) =>
        CreateImpactByImpact(impactId, impact, impact.GetCaster(), receiver);

    /// <summary>
    /// Applies one impact in the caster's name to each creature that parameters 2 to 4 select: a TargetType, 1 for allies, and a radius.
    /// </summary>
    protected static void AddCastersBuffToList(int impactId, CImpact impact, CCreature me, int level)
    {
        const int TargetType = 2, IsTargetingSelfCamp = 3, TargetParam1 = 4;
        if (!IsInTable(impactId) || impact.GetCaster() == null) return;
        using var targets = TargetList.Rent();
        var mode = (TargetType)impact.GetImpactParam(TargetType, level);
        me.Map.CalculateTargetList(me, targets, mode, impact.GetImpactParam(IsTargetingSelfCamp, level) == 1,
            impact.GetImpactParam(TargetParam1, level));
        foreach (var target in targets) AddCastersBuff(impactId, impact, target);
    }

    protected static bool IsInTable(int impactId) => CImpactMgr.IsId(impactId) && BattleTables.Impact(impactId) != null;

    /// <summary>Plays the effect that a parameter names, at the bind point of the impact's row.</summary>
    protected static void Show(CImpact impact, int effectIndex, CCreature creature, int level = 1) =>
        PlayEffect(impact.GetImpactParam(effectIndex, level), creature, impact.Row.EffectBind);
}
