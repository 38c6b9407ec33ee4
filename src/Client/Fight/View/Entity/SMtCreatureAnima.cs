namespace ZorvGame;

/// <summary>The ids in the animator parameter table that the code knows.</summary>
static class SMtCreatureAnima
{
    public const int ANIMA_NONE = 0, ANIMA_IDLE = 1, ANIMA_RUN = 3, ANIMA_RELOAD = 17, ANIMA_DIE = 18, ANIMA_VICTORY = 19, ANIMA_FAIL = 20;
    public const int ANIMA_RELOAD02 = 21, ANIMA_HIT03 = 27, ANIMA_Faint = 28;
}
