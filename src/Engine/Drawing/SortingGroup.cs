using Engine.Drawing.Painting;
using Engine.Drawing.Pipeline;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>
/// Sorts the renderers at and below its object as one transparent thing, at its own layer and order. Among themselves they follow their
/// sorting orders. Of nested groups, the outermost counts.
/// </summary>
public sealed class SortingGroup : Behaviour
{
    internal const int Queue = 3000;

    /// <summary>While no group is on, drawing skips the search for one.</summary>
    static int s_count;

    [Setting]
    public string SortingLayer
    {
        get;
        set
        {
            LayerNumber = Drawing.SortingLayer.Number(value);
            field = value;
        }
    } = "0";

    [Setting] public int SortingOrder { get; set; }

    internal short LayerNumber { get; private set; }

    internal static SortingGroup? Of(Drawable item)
    {
        if (s_count == 0 || item is not Renderer) return null;
        SortingGroup? outermost = null;
        for (var at = item.Transform; at != null; at = at.Parent)
            if (at.Get<SortingGroup>() is { IsOn: true } group) outermost = group;
        return outermost;
    }

    /// <summary>
    /// A member's sort key: the group first, so that groups of equal order don't mix, then its own order, then opaque before transparent.
    /// </summary>
    internal uint KeyOf(Drawable member, int queue) =>
        (uint)InstanceId << 17 | (uint)(Math.Clamp(member.SortingOrder, short.MinValue, short.MaxValue) - short.MinValue) << 1
            | (queue > QueueRange.LastOpaque ? 1u : 0);

    protected override void OnEnable() => s_count++;

    protected override void OnDisable() => s_count--;
}
