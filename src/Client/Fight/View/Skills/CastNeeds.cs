namespace ZorvGame;

/// <summary>
/// Counts who still needs the view of a cast: the logic, which holds it and removes its effects, and the steps that are still to run.
/// </summary>
sealed class CastNeeds
{
    /// <summary>The logic's references to the view. The first belongs to the caller who made it.</summary>
    int _holders = 1;

    /// <summary>The steps that are still to run.</summary>
    int _steps;

    /// <summary>The effects that the logic has not removed. One that ended by itself still counts.</summary>
    int m_dynimacEffectNum;

    /// <summary>The logic has let go of the view, and all its steps have run.</summary>
    public bool AreMet => _holders <= 0 && _steps == 0;

    public void AddHolder() => _holders++;

    public void RemoveHolder() => _holders--;

    public void AddStep() => _steps++;

    public void EndStep() => _steps--;

    public void AddEffect() => m_dynimacEffectNum++;

    /// <summary>Returns whether no effect is left.</summary>
    public bool RemoveEffect()
    {
        m_dynimacEffectNum--;
        return m_dynimacEffectNum == 0;
    }
}
