using Engine.Animating;
using Engine.Animating.Timelines;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// All that belongs to the current timeline: the battle's while there is one, or else the one that scripts opened last. Only this one has
/// events. The next timeline brings a new record, so nothing of the last one stays behind.
/// </summary>
sealed class CurrentTimeline(int id, OpenTimeline? open, bool byLua)
{
    /// <summary>0 if there is no current timeline.</summary>
    public int Id => id;

    /// <summary>Null if there is no current timeline.</summary>
    public OpenTimeline? Open => open;

    /// <summary>Whether a script has opened it over the city.</summary>
    public bool isByLua => byLua;

    public TimelineCsvData? Row { get; set; } = open?.Row;

    /// <summary>Null until the timeline has loaded.</summary>
    public SceneObject? Root { get; set; }

    /// <summary>Null until everything that the timeline needs has loaded.</summary>
    public TimelinePlayer? Player { get; set; }

    /// <summary>The animators below the root, once a trigger has asked for them.</summary>
    public List<Animator>? allAnimators { get; set; }

    public TimelineEvents Events { get; set; } = new();

    // ---- only for the battle's timeline

    /// <summary>The objects that it waits for: its own, and one for each bind row.</summary>
    public int NeedLoadResCount;

    public int LoadedResCount;

    /// <summary>Gives the timeline up if its objects don't come in.</summary>
    public int tlLoadErrTimer = TimelineManager.NoTimer;

    /// <summary>In seconds.</summary>
    public float StartTime { get; init; }

    /// <summary>It waits for ContinueTimeline.</summary>
    public bool IsStartPause { get; init; }

    public Action? EndCallback { get; init; }
}
