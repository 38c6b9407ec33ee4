using Engine.Animating;
using Engine.Animating.Timelines;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// All that belongs to the current timeline: the battle's while there is one, or else the one that scripts opened last. Only this one has
/// events. The next timeline brings a new record, so nothing of the last one stays behind.
/// </summary>
sealed class CurrentTimeline(int id, TimelineCsvData? row, bool byLua)
{
    /// <summary>0 if there is no current timeline.</summary>
    public int Id => id;

    /// <summary>Whether a script has opened it over the city.</summary>
    public bool isByLua => byLua;

    public TimelineCsvData? Row { get; set; } = row;

    /// <summary>Null until the timeline has loaded.</summary>
    public SceneObject? Root { get; set; }

    /// <summary>Null until everything that the timeline needs has loaded.</summary>
    public TimelinePlayer? Player { get; set; }

    /// <summary>The animators below the root, once a trigger has asked for them.</summary>
    public List<Animator>? allAnimators { get; set; }

    public TimelineEvents Events { get; set; } = new();
}
