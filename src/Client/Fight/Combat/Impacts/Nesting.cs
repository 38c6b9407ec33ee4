namespace ZorvGame;

/// <summary>
/// Counts how deeply impacts and hits are nested, so that rows that trigger each other can't overflow the stack. Once the limit is
/// reached, everything is refused until the outermost call has returned: a cycle that branches would otherwise run for hours.
/// </summary>
readonly ref struct Nesting
{
    const int Limit = 32;

    static int s_depth;
    static bool s_isUnwinding;

    public bool IsRefused { get; private init; }

    /// <summary>Enters one level. Keep the result in a using declaration, which leaves the level again.</summary>
    public static Nesting Enter(CImpact impact)
    {
        s_depth++;
        if (s_depth > Limit && !s_isUnwinding)
        {
            s_isUnwinding = true;
            BattleLog.Error(
                $"Impact {impact.m_typeId} is refused: it is nested deeper than {Limit}. Look for rows of CsvStdImpactCfg that trigger "
                    + "each other");
        }
        return new Nesting { IsRefused = s_isUnwinding };
    }

    public void Dispose()
    {
        s_depth--;
        if (s_depth == 0) s_isUnwinding = false;
    }
}
