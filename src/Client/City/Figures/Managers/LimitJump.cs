namespace Client.City.Figures.Managers;

/// <summary>The cell on which a figure begins its run when the length limit cuts the front off its route.</summary>
enum LimitJump
{
    /// <summary>The first cell that is left, even if the limit has cut nothing off.</summary>
    FirstLeft,

    /// <summary>The first cell that is left. If nothing was cut off, the figure stays where it is.</summary>
    FirstLeftIfCut,

    /// <summary>The last cell that was cut off. If there is none, the figure stays where it is.</summary>
    LastCut,
}
