using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace ZorvGame;

/// <summary>
/// One hit, buff or effect over time: the state that its shared CImpactLogic works on. Records are pooled and reference counted. Whoever
/// creates one releases it with a using declaration, and each creature that keeps it adds a reference.
/// </summary>
sealed class CImpact : IDisposable
{
    public const int MaxParams = 10;
    public const int NoKind = -1;
    public const int Endless = -1;

    static readonly BattlePool<CImpact> s_pool = new(static () => new CImpact());

    /// <summary>The number that the holder gives the impact when he keeps it; -1 until then.</summary>
    public int m_serialNo;

    // The skill that the impact belongs to, and its data row; -1 for none.
    public int m_skillId;
    public int m_skillDataId;

    // The caster is stored by id and looked up at each use, because he may leave the battle.
    public EThingType m_casterType;
    public long m_casterId;
    public long? m_casterMapId;

    // In milliseconds: the duration, how much of it has passed, and how much of the present interval.
    public int m_continuance;
    public int m_continuanceElapsed;
    public int m_intervalElapsed;

    /// <summary>The frame in which the impact was made. No rule reads it.</summary>
    public int m_beginTime;

    /// <summary>Numbers for the logic to keep between its calls; 0 at first.</summary>
    public Params m_ownParams;

    public FadeOutResult m_fadeResult;

    /// <summary>Set while one impact replaces another, so that neither switches its states.</summary>
    public bool m_isRelease;

    /// <summary>The receiver was immune. The impact lasts all the same, but does nothing and isn't shown.</summary>
    public bool _miss;

    CImpactLogic? _logic;
    Params m_customParams;
    bool m_useCustomParams;
    State m_flags;
    int _holders;

    CImpact() { }

    [Flags]
    enum State { FadeOut = 1, Critical = 2, CreateByPlayer = 4 }

    public CImpactBuffCsvInfo Row { get; private set; } = null!;

    public int m_typeId => Row.Id;

    public int m_kindId => Row.KindId;

    /// <summary>A record with the values of a row, and without skill or caster.</summary>
    public static CImpact Rent(CImpactBuffCsvInfo row)
    {
        var impact = s_pool.Rent();
        impact.cleanup();
        impact.Row = row;
        impact._logic = CLogicMgr.getImpactLogic(row.LogicId);
        impact.m_continuance = row.ContinuanceTime;
        impact._holders = 1;
        return impact;
    }

    public void Retain() => _holders++;

    public void Release()
    {
        _holders--;
        if (_holders == 0) s_pool.Return(this);
    }

    void IDisposable.Dispose() => Release();

    public CImpactLogic? GetLogic() => _logic;

    /// <summary>Whether the impact stays on its holder for a time. Otherwise it is only activated.</summary>
    public bool IsOvertimed() => Row.IsCont;

    public bool IsFadeOut() => (m_flags & State.FadeOut) != 0;

    public bool IsCriticalHit() => (m_flags & State.Critical) != 0;

    public bool IsCreateByPlayer() => (m_flags & State.CreateByPlayer) != 0;

    public void MarkFadeOutFlag() => m_flags |= State.FadeOut;

    public void MarkCriticalFlag() => m_flags |= State.Critical;

    public void MarkCreateByPlayerFlag() => m_flags |= State.CreateByPlayer;

    public void SetCaster(CCreature caster)
    {
        m_casterType = caster.GetClassId();
        m_casterId = caster.GetId();
        m_casterMapId = caster.MapID;
    }

    /// <summary>Null if the impact has no caster, or if he has left the battle.</summary>
    public CCreature? GetCaster() => CThingMgr.GetCreature(m_casterType, m_casterId, m_casterMapId);

    /// <summary>The caster's level of the impact's skill; 1 without a caster.</summary>
    public int GetLevel() => GetCaster()?.GetSkillLvBySkillId(m_skillId) ?? 1;

    /// <summary>The row's SkillLvValue at the impact's level.</summary>
    public int GetSkillLvValue(int ifEmpty) => Row.GetValueBySkilllv(GetLevel(), ifEmpty);

    /// <summary>Replaces all parameters of the row; those that are not given are 0.</summary>
    public void SetCustomParams(ReadOnlySpan<int> values)
    {
        m_useCustomParams = true;
        values[..Math.Min(values.Length, MaxParams)].CopyTo(m_customParams);
    }

    /// <summary>
    /// A parameter of the row. If its cell is a list, this is the entry for the level, or the last entry if the list is too short.
    /// </summary>
    public int GetImpactParam(int index, int level = 1)
    {
        if (m_useCustomParams) return m_customParams[index];
        return level > 1 && Row._paramsArr[index] is { Length: > 0 } byLevel
            ? byLevel[Math.Min(level, byLevel.Length) - 1]
            : Row._params[index];
    }

    /// <summary>A cell of the row as a list; a single number is a list of one.</summary>
    public ReadOnlySpan<int> GetImpactParamArr(int index) =>
        Row._paramsArr[index] is { } list ? list : CollectionsMarshal.AsSpan(Row._params).Slice(index, 1);

    void cleanup()
    {
        m_serialNo = -1;
        m_skillId = -1;
        m_skillDataId = -1;
        m_casterType = EThingType.THINGCLASS_NONE;
        m_casterId = -1;
        m_casterMapId = null;
        m_continuanceElapsed = 0;
        m_intervalElapsed = 0;
        m_beginTime = 0;
        m_ownParams = default;
        m_customParams = default;
        m_useCustomParams = false;
        m_isRelease = false;
        _miss = false;
        m_flags = 0;
        m_fadeResult = FadeOutResult.None;
    }

    [InlineArray(MaxParams)]
    public struct Params
    {
        int _element;
    }
}
