namespace ZorvGame;

/// <summary>
/// The plain view of one cast. It returns to its pool when the last skill object lets go of it, so a listener must not keep it.
/// </summary>
sealed class PlainSkillView : PlainView
{
    static readonly BattlePool<PlainSkillView> s_pool = new(static () => new PlainSkillView());

    readonly List<MtBaseMoveInfo> _records = [];
    int _holders;

    PlainSkillView() : base(null!, eMtType.None) { }

    public static PlainSkillView Rent(PlainViews owner, eMtType type)
    {
        var view = s_pool.Rent();
        view.Owner = owner;
        view.m_mtType = type;
        view.m_Destory = false;
        view._holders = 1;
        view.m_listMoveInfo.Clear();
        return view;
    }

    public override void AddMoveInfo()
    {
        if (_records.Count == m_listMoveInfo.Count) _records.Add(new MtBaseMoveInfo());
        var record = _records[m_listMoveInfo.Count];
        record.m_pos = default;
        record.m_dir = default;
        record.m_speed = 0;
        AddMoveInfo(record);
    }

    public override void Retain() => _holders++;

    public override void Release()
    {
        _holders--;
        if (_holders == 0) s_pool.Return(this);
    }
}
