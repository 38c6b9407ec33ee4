namespace ZorvGame;

/// <summary>The aim and the result of a creature's last request for one skill.</summary>
sealed class CTarDepParams
{
    public int m_activatedSkill = -1;
    public int m_SkillLevel = -1;

    // The target is stored by id and looked up at each use, because it may leave the battle.
    public EThingType m_margetObjType;
    public long m_targetObjId = -1;
    public long? m_targetMapId;

    public Vector2d m_targetPosition;
    public Vector2d m_startPosition;
    public Vector2d m_direction;

    /// <summary>0 until a result has been written.</summary>
    public SystemMessageKey m_errCode;

    public void Set(int skillId, int level, CCreature? target, Vector2d startPos, Vector2d targetPos, Vector2d dir)
    {
        m_activatedSkill = skillId;
        m_SkillLevel = level;
        SetTargetObj(target);
        m_startPosition = startPos;
        m_targetPosition = targetPos;
        m_direction = dir;
    }

    public void Cleanup()
    {
        Set(-1, -1, null, Vector2d.zero, Vector2d.zero, Vector2d.zero);
        m_errCode = 0;
    }

    public void SetTargetObj(CCreature? target)
    {
        m_margetObjType = target?.GetClassId() ?? EThingType.THINGCLASS_NONE;
        m_targetObjId = target?.GetId() ?? -1;
        if (target != null) m_targetMapId = target.MapID;
    }

    /// <summary>Null if the request had no target, or if it has left the battle.</summary>
    public CCreature? GetTargetObj() => CThingMgr.GetCreature(m_margetObjType, m_targetObjId, m_targetMapId);

    /// <summary>Writes the reason of a refusal, and returns false.</summary>
    public bool Refuse(SystemMessageKey reason)
    {
        m_errCode = reason;
        return false;
    }
}
