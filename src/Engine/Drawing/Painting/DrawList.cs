using System.Numerics;
using Engine.Drawing.Pipeline;
using Engine.UI;

namespace Engine.Drawing.Painting;

/// <summary>
/// Sorts and paints the drawables for a camera: by sorting layer, sorting order and render queue; then opaque ones by material and
/// transparent ones from back to front; finally in tree order.
/// </summary>
static class DrawList
{
    static UInt128[] s_keys = new UInt128[256];
    static (Drawable Item, int Part)[] s_items = new (Drawable, int)[256];
    static int s_count;

    public static DrawableList All { get; } = new();

    /// <summary>Holds the draws of the camera that is drawing, from Build until it is cleared.</summary>
    public static Painter Painter { get; } = new();

    /// <summary>Culls and sorts for a camera, and records the result in Painter.</summary>
    public static void Build(Camera camera)
    {
        var viewProjection = camera.PrepareView();
        Globals.Values.SetVector("_CameraPosition", new Vector4(camera.Transform.Position, 1));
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
        Painter.Camera = camera;
        for (var i = 0; i < s_count; i++)
        {
            var (item, part) = s_items[i];
            try
            {
                Painter.Layer = item.SceneObject.Layer;
                item.Paint(Painter, part);
            }
            catch (Exception e)
            {
                item.LogFailure("Paint", e);
            }
        }
        Painter.Finish(viewProjection);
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
        var layer = item.LayerNumber;
        var order = item.SortingOrder;
        // SortingPoint is read only for transparent items, because a skinned mesh computes it from all its bones.
        var first = queue <= QueueRange.LastOpaque ? (uint)material : ~Rising(Vector3.Dot(item.SortingPoint, forward) - distance);
        if (SortingGroup.Of(item) is { } group)
        {
            first = group.KeyOf(item, queue);
            queue = SortingGroup.Queue;
            layer = group.LayerNumber;
            order = group.SortingOrder;
        }
        var upper = (ulong)(ushort)(layer ^ short.MinValue) << 48 | (ulong)((uint)order ^ 0x80000000) << 16 | (ushort)queue;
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

    /// <summary>Maps a float to an unsigned integer that sorts the same way.</summary>
    static uint Rising(float value)
    {
        var bits = BitConverter.SingleToUInt32Bits(value + 0f);       // turns -0 into 0
        return (bits & 0x80000000) != 0 ? ~bits : bits | 0x80000000;
    }
}
