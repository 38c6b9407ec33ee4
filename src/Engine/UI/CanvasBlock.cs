using System.Runtime.InteropServices;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.UI.Meshes;

namespace Engine.UI;

/// <summary>
/// A run of consecutive items of a canvas, with their world-space vertices cached on the GPU. The cache is rebuilt when the
/// block is painted while dirty; otherwise painting only repeats the draw calls.
/// </summary>
sealed class CanvasBlock(CanvasItems owner)
{
    static readonly CanvasBatcher s_batcher = new();

    readonly List<CanvasBatch> _batches = [];
    IGpu? _gpu;                         // the GPU that _geometry belongs to
    int _geometry;
    bool _isDirty = true;

    public CanvasItems Owner => owner;

    public List<ICanvasItem> Items { get; } = [];

    public void SetDirty() => _isDirty = true;

    public void Paint(Painter painter, in PixelGrid grid)
    {
        if (_isDirty || _gpu != Graphics.Gpu || HasOutdatedBatch()) Rebuild(grid);
        foreach (ref readonly var batch in CollectionsMarshal.AsSpan(_batches))
        {
            if (batch.Nested is { } nested) nested.PaintNested(painter);
            else painter.DrawGeometry(_geometry, batch.Look, batch.FirstIndex, batch.IndexCount);
        }
    }

    public void Free()
    {
        if (_gpu == Graphics.Gpu) _gpu.DeleteGeometry(_geometry);
        _gpu = null;
    }

    bool HasOutdatedBatch()
    {
        foreach (ref readonly var batch in CollectionsMarshal.AsSpan(_batches))
            if (batch.IsOutdated) return true;
        return false;
    }

    void Rebuild(in PixelGrid grid)
    {
        _isDirty = false;               // first, because a graphic may ask for another rebuild in the next frame
        if (_gpu != Graphics.Gpu)
        {
            _geometry = Graphics.Gpu.CreateGeometry();
            _gpu = Graphics.Gpu;
        }
        s_batcher.Begin(_batches);
        for (var i = 0; i < Items.Count; i++)
        {
            if (Items[i] is Canvas nested)
            {
                s_batcher.Add(nested);
                continue;
            }
            var graphic = (Graphic)Items[i];
            try
            {
                graphic.Paint(s_batcher, grid);
            }
            catch (Exception e)
            {
                graphic.LogFailure("Paint", e);
            }
        }
        s_batcher.End(_geometry);
    }
}
