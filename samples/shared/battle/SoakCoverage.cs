/*
 * Starts with the full set of known kinds and strikes out each one as it is seen, so what remains
 * in Missing was never reached. Short-lived things such as casts and impacts are caught by the
 * handlers that Watch adds, while lasting states are read by Look from the registries. Watch needs
 * a started battle, and Unwatch must follow it before the next one. The set itself is kept from
 * battle to battle.
 */
using ZorvGame;

namespace Samples;

/// <summary>Ticks off the kinds of things that have run in a soak.</summary>
sealed class SoakCoverage
{
    /// <summary>What has not run yet, as pairs of a sort and a value.</summary>
    public HashSet<(string Sort, int Value)> Missing { get; } =
    [
        .. CLogicMgr.ImpactLogicIds.Select(static id => ("impact logic", id)),
        .. All("skill type", emSkillType.Type_Invalid),
        .. All<CSkillLogic.eCSkillLogicType>("movement logic").Where(static entry => CLogicMgr.GetSkillLogic(entry.Item2) != null),
        .. All<eSkillLogic>("skill object"),
        .. All<GameEventType>("event type"),
        .. All<ConditionalTypeId>("condition"),
        .. All("operation", AIOperation.None),
        .. All("AI state", EAiState.AiState_Invalid, EAiState.AiState_Flee),
    ];

    public void Watch(CMap map)
    {
        map.ImpactReceived += impact => Missing.Remove(("impact logic", impact.Row.LogicId));
        map.SkillCast += (_, skill) => Missing.ExceptWith([("skill type", (int)skill.Type), ("movement logic", (int)skill.LogicId)]);
        // Without a controlled hero no operations are followed.
        CPlayerMgr.GetMaster()?.m_AiMaster!.mSerialOperation.Starting += operation => Missing.Remove(("operation", (int)operation.Kind));
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.EventID, OnEvent);
    }

    public void Unwatch() => FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.EventID, OnEvent);

    /// <summary>Call it after each frame.</summary>
    public void Look()
    {
        // A shot's condition counts as run only when the shot is found in the state Idle.
        if (GameShotMgr.Instance.curShot is { State: GameShotState.Idle } done)
            Missing.Remove(("condition", (int)done.CompleteComdition.TypeId));
        foreach (var skillObject in CSkillObjectMgr.All()) Missing.Remove(("skill object", (int)KindOf(skillObject)));
        foreach (var creature in CPlayerMgr.All().Concat<CCreature>(CMonsterMgr.All()))
        {
            if (creature.Ai is { } ai) Missing.Remove(("AI state", (int)ai.State));

            // The impacts that a hero starts with have arrived before Watch was called.
            foreach (var impact in creature.ImpactGetImpactList()) Missing.Remove(("impact logic", impact.Row.LogicId));
        }
    }

    /// <summary>
    /// Except also merges enum names that share a value. The cast through object unboxes to int, so
    /// it throws for an enum whose underlying type is not int.
    /// </summary>
    static IEnumerable<(string, int)> All<T>(string sort, params T[] except) where T : struct, Enum =>
        Enum.GetValues<T>().Except(except).Select(value => (sort, (int)(object)value));

    /// <summary>
    /// A class without an arm here ticks off SkillBase, so a new kind of skill object needs its own
    /// arm or its value stays in Missing.
    /// </summary>
    static eSkillLogic KindOf(CSkillObjectBase skillObject) => skillObject switch
    {
        CSkillObjectFly => eSkillLogic.SkillFly,
        CSkillObjectFlyDelay => eSkillLogic.SkillFlyDeley,
        CSkillObjectBarrier => eSkillLogic.SkillBarrier,
        CSkillObjectFlyReach => eSkillLogic.skillReach,
        _ => eSkillLogic.SkillBase,
    };

    /// <summary>
    /// An event id is looked up together with the scene of the current map, so a map must be open
    /// and its table must have the event; otherwise this throws.
    /// </summary>
    void OnEvent(object? eventId) =>
        Missing.Remove(("event type", (int)BattleTables.Event(CMapMgr.Get()!.m_sceneId, (int)eventId!)!.GameEventType));
}
