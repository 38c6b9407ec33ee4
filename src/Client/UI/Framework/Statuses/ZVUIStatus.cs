using Engine.Objects;

namespace Client.UI.Framework.Statuses;

/// <summary>Something that has named looks, its statuses, and switches between them with one call.</summary>
abstract class ZVUIStatus : Behaviour
{
    /// <summary>An element's own look, which is also that of a selected tab.</summary>
    public const string STATUS_DEFAULT = "_", STATUS_SELECTED = "_";

    public const string STATUS_UNSELECT = "!";

    /// <summary>The look for all names that an element doesn't know.</summary>
    public const string STATUS_OTHER = "*";

    /// <summary>An empty name means the default look.</summary>
    public abstract void SetStatus(string? name);
}
