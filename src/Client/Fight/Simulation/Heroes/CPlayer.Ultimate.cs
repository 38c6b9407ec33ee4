namespace ZorvGame;

// What a press on the hero's portrait does.
partial class CPlayer
{
    /// <summary>For how many frames a press waits: two seconds.</summary>
    const int UltimatePatience = 2000 / EGameFSP.clientFrameMsTime;

    UltimatePress _ultimate;

    /// <summary>For how many frames the press still counts.</summary>
    int _ultimateFrames;

    enum UltimatePress
    {
        /// <summary>There is none, or it has led to a cast.</summary>
        None,

        /// <summary>Something speaks against the cast.</summary>
        Waits,

        /// <summary>The cast is requested, and the next frame decides about it.</summary>
        Requested,
    }

    bool IsCharged => !IsDie() && GetEnergyMax() > 0 && GetEnergy() >= GetEnergyMax();

    /// <summary>
    /// Casts the ultimate. A charged hero who is busy or stunned, or has nobody in reach, does so within two seconds or not at all, and
    /// while he waits, a second press takes the first one back.
    /// </summary>
    public void PressUltimate()
    {
        if (!IsCharged)
        {
            PlayerUseSkillByIndex(SkillSlot.Ultimate);
            return;
        }
        EndUltimatePause();
        if (_ultimate == UltimatePress.Waits) ForgetUltimate();
        else if (_ultimate == UltimatePress.None)
        {
            _ultimateFrames = UltimatePatience;
            RequestUltimate();
        }
    }

    public override void OnCastSkillSuccess(int skillId)
    {
        if (skillId == SkillRowByIndex(SkillSlot.Ultimate)?.Id) _ultimate = UltimatePress.None;
        base.OnCastSkillSuccess(skillId);
    }

    /// <summary>The press counts until the cast, because another command may have replaced the request for it.</summary>
    void TickUltimate()
    {
        if (_ultimate == UltimatePress.None) return;
        _ultimateFrames--;
        if (_ultimateFrames == 0 || !IsCharged || Map.IsLevelOver) ForgetUltimate();
        else RequestUltimate();
    }

    /// <summary>A request that would be refused isn't sent, so that a second press can still take the first one back.</summary>
    void RequestUltimate()
    {
        var isSent = SkillRowByIndex(SkillSlot.Ultimate) is { } row && SkillIsSkillCooldowned(row) && CanUseSkillNow(row.Id)
            && skillCanUseThisSkillInThisStatus(row.Id) == SystemMessageKey.SYSMSG_OK && RequestSkill(row.Id, null);
        _ultimate = isSent ? UltimatePress.Requested : UltimatePress.Waits;
    }

    void ForgetUltimate()
    {
        _ultimate = UltimatePress.None;
        if (SkillRowByIndex(SkillSlot.Ultimate) is { } row) SendCancelSkill(row.Id);
    }

    void EndUltimatePause()
    {
        if (IsMaster() && Map.ServerManager.IsPause()) Map.ServerManager.PauseOrResume(false, isForce: false, PauseHolder.Ultimate);
    }
}
