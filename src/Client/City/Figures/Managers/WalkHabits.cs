namespace Client.City.Figures.Managers;

/// <summary>
/// In what the four managers' walks differ, side by side. Besides, they differ in the messages that they answer (WalkMgr.Actions), and the
/// legacy ones give scripts their routes as linked nodes, the others as cells.
/// </summary>
/// <param name="IsLegacy">The manager uses a NodeGrid and NpcCtl_old, in place of a FlagGrid and NpcCtl.</param>
/// <param name="Roams">Wander walks take diagonal steps and escape through walls.</param>
/// <param name="HeedsDiagonals">A route has no diagonal steps if the request says "ignore_diagonal";
/// otherwise it may always have some.</param>
/// <param name="TakesRest">"rest" holds or releases a figure that is sent along given points.</param>
sealed record WalkHabits(bool IsLegacy, bool Roams, bool HeedsDiagonals, bool TakesRest, LimitJump Jump)
{
    public static readonly WalkHabits NpcMgr =
        new(IsLegacy: false, Roams: true, HeedsDiagonals: true, TakesRest: true, LimitJump.FirstLeft);

    public static readonly WalkHabits NpcMgr_old =
        new(IsLegacy: true, Roams: true, HeedsDiagonals: true, TakesRest: true, LimitJump.FirstLeftIfCut);

    public static readonly WalkHabits CityPathFindMgr =
        new(IsLegacy: false, Roams: true, HeedsDiagonals: false, TakesRest: true, LimitJump.FirstLeft);

    public static readonly WalkHabits CityPathFindMgr_old =
        new(IsLegacy: true, Roams: false, HeedsDiagonals: true, TakesRest: false, LimitJump.LastCut);
}
