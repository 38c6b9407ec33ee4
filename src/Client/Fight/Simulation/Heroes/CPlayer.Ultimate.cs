namespace ZorvGame;

// What a press on the hero's portrait does.
partial class CPlayer
{
    /// <summary>For how many frames a press waits: two seconds.</summary>
    const int UltimatePatience = 2000 / EGameFSP.clientFrameMsTime;

    /// <summary>For how many frames the pressed ultimate still waits; 0 if none does.</summary>
    int _ultimateWait;

    /// <summary>The pressed ultimate has been requested, and the next frame decides about it.</summary>
    bool _isUltimateSent;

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
        if (_ultimateWait == 0)
        {
            _ultimateWait = UltimatePatience;
            RequestUltimate();
        }
        else if (!_isUltimateSent) ForgetUltimate();
    }

    public override void OnCastSkillSuccess(int skillId)
    {
        if (_ultimateWait > 0 && skillId == SkillRowByIndex(SkillSlot.Ultimate)?.Id) _ultimateWait = 0;
        base.OnCastSkillSuccess(skillId);
    }

    /// <summary>The press counts until the cast, because another command may have replaced the request for it.</summary>
    void TickUltimate()
    {
        _ultimateWait--;
        if (_ultimateWait == 0 || !IsCharged || Map.IsLevelOver) ForgetUltimate();
        else RequestUltimate();
    }

    /// <summary>Sends nothing while something speaks against the cast, because a refused request takes the energy all the same.</summary>
    void RequestUltimate() =>
        _isUltimateSent = SkillRowByIndex(SkillSlot.Ultimate) is { } row && SkillIsSkillCooldowned(row) && CanUseSkillNow(row.Id)
            && skillCanUseThisSkillInThisStatus(row.Id) == SystemMessageKey.SYSMSG_OK && RequestSkill(row.Id, null);

    void ForgetUltimate()
    {
        _ultimateWait = 0;
        if (SkillRowByIndex(SkillSlot.Ultimate) is { } row) SendCancelSkill(row.Id);
    }

    void EndUltimatePause()
    {
        if (IsMaster() && Map.ServerManager.IsPause()) Map.ServerManager.PauseOrResume(false, isForce: false, PauseHolder.Ultimate);
    }
}
