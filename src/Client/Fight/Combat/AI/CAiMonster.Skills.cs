namespace ZorvGame;

// Which skill a monster casts: the last of its list that reaches, or, for a boss, the next of his sequence.
sealed partial class CAiMonster
{
    const int NoSkill = -1;

    /// <summary>The monster has cast its rage skill.</summary>
    public bool _triggerRage;

    CsvBossSkillSequence.BossSkillSequence? _sequence;

    /// <summary>The player has been told of an ultimate.</summary>
    bool _hasWarned;

    /// <summary>The position of the next skill in the sequence.</summary>
    public int _skillSeqIndex { get; private set; }

    /// <summary>Replaces the fixed order in which a boss casts his skills, and starts it from its beginning.</summary>
    public void SetSkillSequence(CsvBossSkillSequence.BossSkillSequence sequence)
    {
        _sequence = sequence.skillSequence.Count > 0 ? sequence : null;
        _skillSeqIndex = 0;
        EndWarnings();
    }

    /// <summary>Takes back the warnings of an ultimate that won't come any more, or that was broken off.</summary>
    public void EndWarnings()
    {
        if (!_hasWarned) return;
        _hasWarned = false;
        BattleOutput.Panels.ShowUIWarning((int)Monster.GetId(), false);
        BattleOutput.Panels.ShowUltimateSkillEff(0);
    }

    void ToSkill(CCreature enemy)
    {
        var skill = BattleTables.Skill(SelectSkill(enemy));
        if (skill != null && Monster.m_monsterCsv.RageHpPercent != 0) mSkillMaxRange = FixedMath.Create(skill.MaxRange);
        var distance = DistanceTo(enemy);
        if (distance <= mSkillMaxRange)
        {
            if (skill != null && Monster.SkillIsSkillCooldowned(skill)) ObjUseSkill(skill.Id, enemy);
        }
        else if (distance > s_ResetApproachDis) GiveUp();
        else ToApproachtar();
    }

    int SelectSkill(CCreature enemy)
    {
        var row = Monster.m_monsterCsv;
        if (row.RageHpPercent == 0) return ChangeSkillFromDistance(enemy);
        if (!Monster.CanUseSkillNow(0)) return NoSkill;
        if (!_triggerRage && row.RageSkillId != 0 && row.RageHpPercent / 100f * Monster.GetMaxHP() > Monster.GetHP())
            return row.RageSkillId;
        if (_sequence == null) return NoSkill;
        if (!Monster.CheckState(DState.State_Faint)) return GetSkillFromFixedSkillSeq(_sequence);

        // A stunned boss casts nothing. Later he goes on with the next skill, of which he may have warned already. But an ultimate that he
        // was just about to cast is lost. After the last skill, the position is 0 again.
        if (_skillSeqIndex == _sequence.UltimateSkillIndex % _sequence.skillSequence.Count) EndWarnings();
        return NoSkill;
    }

    /// <summary>The last skill of the list that is ready and reaches; the first one if there is none.</summary>
    int ChangeSkillFromDistance(CCreature enemy)
    {
        var skills = Monster.m_monsterCsv.lSkill;
        var distance = DistanceTo(enemy);
        for (var i = skills.Count - 1; i >= 0; i--)
        {
            if (BattleTables.Skill(skills[i]) is not { } skill) break;
            if (i == 0 || (FixedMath.Create(skill.MaxRange) > distance && Monster.SkillIsSkillCooldowned(skill))) return skill.Id;
        }
        return NoSkill;
    }

    /// <summary>Returns the sequence's next skill and advances the sequence, whether or not that skill is then cast.</summary>
    int GetSkillFromFixedSkillSeq(CsvBossSkillSequence.BossSkillSequence sequence)
    {
        var skillId = sequence.skillSequence[_skillSeqIndex++];
        _hasWarned |= _skillSeqIndex == sequence.UIWarningCount || _skillSeqIndex == sequence.UltimateSkillIndex;
        if (_skillSeqIndex == sequence.UIWarningCount)
        {
            BattleOutput.Panels.ShowUIWarning((int)Monster.GetId(), true);
        }
        else if (_skillSeqIndex == sequence.UltimateSkillIndex)
        {
            BattleOutput.Panels.ShowUIWarning((int)Monster.GetId(), false);
            BattleOutput.Panels.ShowUltimateSkillEff(sequence.lastTime);
        }
        _skillSeqIndex %= sequence.skillSequence.Count;
        return skillId;
    }
}
