using System.Numerics;

namespace Client.UI.Widgets.Lists.Scrolling;

/// <summary>
/// The corner from which a scroll view's content grows: the top left one, unless an axis is reverted. It converts between anchored
/// positions and distances from that corner, which are positive inside the content.
/// </summary>
readonly record struct ScrollAxes(bool HorizontalRevert, bool VerticalRevert)
{
    /// <summary>The corner as an anchor.</summary>
    public Vector2 Anchor => new(HorizontalRevert ? 1 : 0, VerticalRevert ? 0 : 1);

    /// <summary>The direction on each axis in which the content extends from the corner.</summary>
    public Vector2 Inward => new(HorizontalRevert ? -1 : 1, VerticalRevert ? 1 : -1);

    /// <summary>Turns a scroll position into the content's position, and the content's position into the scroll position.</summary>
    public Vector2 Flip(Vector2 position) => -Inward * position;
}
