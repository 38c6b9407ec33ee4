using System.Numerics;

namespace Client.UI.Framework.Statuses;

/// <summary>One look of an element. Only the members whose mask the element has set are applied.</summary>
class ZVUIStatusData
{
    /// <summary>The names that choose this look.</summary>
    public List<string> Names = [];

    /// <summary>An element that isn't shown is moved out of sight, but stays active.</summary>
    public bool show = true;

    public bool active = true;
    public Vector2 size;

    internal bool IsVisible => show && active;

    /// <summary>Takes over all values of a look of the same kind, but not its names.</summary>
    public virtual void CloneValue(ZVUIStatusData source)
    {
        show = source.show;
        active = source.active;
        size = source.size;
    }
}
