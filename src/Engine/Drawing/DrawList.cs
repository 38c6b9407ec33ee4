using System.Numerics;
using Engine.UI;

namespace Engine.Drawing;

/// <summary>
/// All that can be drawn, and for each camera its order: sorting layer, order, render queue; then solid things by
/// material, see-through ones from back to front, and at equal distance as they stand in the scene's tree.
/// </summary>
static class DrawList
{
    /// <summary>Queues up to this one hide each other by depth.</summary>
    const int LastSolidQueue = 2500;

    static readonly Painter s_painter = new();
    static UInt128[] s_keys = new UInt128[256];
    static (Drawable Item, int Part)[] s_items = new (Drawable, int)[256];
    static int s_count;

    public static DrawableList All { get; } = new();

    public static void Draw(Camera camera, in Matrix4x4 viewProjection)
    {
        All.Refresh();
        CanvasTree.Refresh();               // callbacks may have moved graphics since CanvasPass
        s_count = 0;
        var forward = camera.Transform.Forward;
        var distance = Vector3.Dot(camera.Transform.Position, forward);
        foreach (var item in All.Items)
        {
            try
            {
                if (!item.IsSeenBy(camera)) continue;
                for (var part = 0; part < item.PartCount; part++) Add(item, part, forward, distance);
            }
            catch (Exception e)
            {
                item.LogFailure("IsSeenBy", e);
            }
        }
        Sort();
        s_painter.Camera = camera;
        for (var i = 0; i < s_count; i++)
        {
            var (item, part) = s_items[i];
            try
            {
                item.Paint(s_painter, part);
            }
            catch (Exception e)
            {
                item.LogFailure("Paint", e);
            }
        }
        s_painter.Finish(viewProjection);
        Array.Clear(s_items, 0, s_count);
    }

    static void Add(Drawable item, int part, Vector3 forward, float distance)
    {
        if (s_count == s_keys.Length)
        {
            Array.Resize(ref s_keys, s_count * 2);
            Array.Resize(ref s_items, s_count * 2);
        }
        var (queue, material) = item.SortingKeyOf(part);
        var upper = (ulong)(ushort)(item.LayerNumber ^ short.MinValue) << 48 | (ulong)((uint)item.SortingOrder ^ 0x80000000) << 16 | (ushort)queue;
        // Where it lies is asked only if it counts: a figure finds that out from all its bones.
        var first = queue <= LastSolidQueue ? (uint)material : ~Rising(Vector3.Dot(item.SortingPoint, forward) - distance);
        s_keys[s_count] = new UInt128(upper, (ulong)first << 32 | (uint)s_count);
        s_items[s_count++] = (item, part);
    }

    /// <summary>The items come in tree order, which often is the final order already.</summary>
    static void Sort()
    {
        var keys = s_keys.AsSpan(0, s_count);
        for (var i = 1; i < keys.Length; i++)
        {
            if (keys[i] >= keys[i - 1]) continue;
            keys.Sort(s_items.AsSpan(0, s_count));
            return;
        }
    }

    /// <summary>A whole number that grows with the float.</summary>
    static uint Rising(float value)
    {
        var bits = BitConverter.SingleToUInt32Bits(value + 0f);       // makes -0 a 0
        return (bits & 0x80000000) != 0 ? ~bits : bits | 0x80000000;
    }
}
