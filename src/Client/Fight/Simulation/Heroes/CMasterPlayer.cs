namespace ZorvGame;

/// <summary>
/// The hero whom the player steers. He picks his own target, and the battle controls call his passive skill and his reload.
/// </summary>
sealed partial class CMasterPlayer(long uid, long? mapId = null) : CPlayer(uid, mapId)
{
    /// <summary>The share of his maximum health that the health lock leaves him: 5 %, rounded down to fixed point.</summary>
    const long LockedShare = FixedMath.One / 20;

    public CCreature? m_target;

    /// <summary>When set, the next GetTarget chooses again instead of keeping the current target.</summary>
    public bool needReScan = true;

    public override bool IsMaster() => true;

    /// <summary>Keeps the present target while it lives, can be hurt and is within the distance.</summary>
    public override CCreature? GetTarget(int skillId, float skillDistance)
    {
        if (NeedsTarget(skillDistance) || m_target!.isUnbreakable())
            TablSelect.OnTable(skillDistance, skillId == BattleIds.NearestTargetSkill);
        return m_target;
    }

    /// <summary>Drops the cached candidates, and sets whether the next GetTarget chooses again.</summary>
    public void Rescan(bool choosesAnew)
    {
        needReScan = choosesAnew;
        TablSelect.DropCandidates();
    }

    /// <summary>The target of the collect button.</summary>
    public CCreature? GetInteractTarget(float distance)
    {
        if (NeedsTarget(distance)) TablSelect.OnTableInteractBuild(distance);
        return m_target;
    }

    /// <summary>Turns the hero toward his target, in the next frame.</summary>
    public void UpdateFaceToTarget()
    {
        if (m_target != null) SendRotationMessage(CAlgoFP.CalcDir(m_target.m_curPos, m_curPos), isDirect: true);
    }

    /// <summary>Casts the passive skill if it is ready, and returns whether it was.</summary>
    public bool PlayPassiveSkill()
    {
        if (!CanUsePassiveSkill() || GetSkillLvByIndex(SkillSlot.Passive) <= 0) return false;

        // With PassiveSkillUnlimited it counts as ready even while it cools down. A request would then only stop his walk.
        if (IsSkillCDByIndex(SkillSlot.Passive)) PlayerUseSkillByIndex(SkillSlot.Passive);
        ResetUseBulletCount();
        return true;
    }

    public void PlayReloadBullet() => PlayerUseSkillByIndex(SkillSlot.Reload);

    public void OnReloadFinish() => SetPropNum(CreatureProp.CREATURE_PROPID_BULLETNUM, GetBulletMax());

    public void SetUiCd(int skillId, float seconds) => BattleOutput.Panels.UpdateSkillCd(GetHeroID(), skillId, seconds);

    public void PlayWalk(bool walks)
    {
        if (m_mtBase != null) BattleOutput.Views.SetBool(m_mtBase, "walk", walks);
    }

    public void ChangeWeapon(int weapon)
    {
        if (m_mtBase != null) BattleOutput.Views.SetInt(m_mtBase, "gunpos", weapon);
    }

    public override void OnDamage(
        int damage, CCreature? attacker, bool critical = false, int skillId = 0, CImpact? impact = null,
        bool headShot = false, DamageFromType damageFromType = DamageFromType.Normal)
    {
        if (Map.IsMasterLockHP() && !LimitToFloor(ref damage, FixedMath.ToInt(GetMaxHP() * LockedShare))) return;
        base.OnDamage(damage, attacker, critical, skillId, impact, headShot, damageFromType);
    }

    /// <summary>Whatever has stopped him, a stick that is still held steers him on.</summary>
    public override void DoStop()
    {
        base.DoStop();
        BattleOutput.Panels.SetFirstJoyStick();
    }

    public override void EnterScene(CMap map)
    {
        base.EnterScene(map);
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.MapAreaGuard, OnMapAreaGuard, MapID);
    }

    public override void Destory()
    {
        base.Destory();
        FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.MapAreaGuard, OnMapAreaGuard, MapID);
        DestroyGuardEffect();
    }

    /// <summary>Whether a new target must be chosen. Also clears needReScan.</summary>
    bool NeedsTarget(float distance)
    {
        var wasAsked = needReScan;
        needReScan = false;
        return wasAsked || m_target == null || m_target.IsDie() || DistanceTo(m_target) > distance;
    }
}
