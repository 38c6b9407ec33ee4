using System.Runtime.InteropServices;
using Engine.Scenes;

namespace Engine.UI;

/// <summary>
/// The items of one canvas in tree order, cut into blocks. Adding, removing or changing an item costs as much as its block,
/// however large the canvas is.
/// </summary>
sealed class CanvasItems
{
    /// <summary>Larger blocks need fewer draw calls; smaller ones are rebuilt faster.</summary>
    const int BlockSize = 256;

    /// <summary>
    /// Neighbours with at most this many items together are merged. Below BlockSize, so that one item can't cause split and merge by turns.
    /// </summary>
    const int MergeSize = 224;

    /// <summary>Only a sole block may be empty; it is kept for the next item.</summary>
    public List<CanvasBlock> Blocks { get; } = [];

    /// <summary>
    /// Takes an item out of whichever canvas has it. Must be called when its place in the tree changes, or the order breaks.
    /// </summary>
    public static void Remove(ICanvasItem item)
    {
        if (item.Block is not { } block) return;
        item.Block = null;
        var index = block.Items.Count - 1;
        while (!ReferenceEquals(block.Items[index], item)) index--;
        block.Items.RemoveAt(index);
        block.SetDirty();
        if (block.Items.Count <= MergeSize) block.Owner.MergeWithNeighbour(block);
    }

    /// <summary>Inserts an item at its place in tree order, unless this canvas has it already.</summary>
    public void Add(ICanvasItem item)
    {
        if (item.Block?.Owner == this) return;
        Remove(item);
        if (Blocks.Count == 0) Blocks.Add(new CanvasBlock(this));
        var later = CollectionsMarshal.AsSpan(Blocks)[1..];
        var index = TreeOrder.CountUpTo(later, item, static (block, item) => Compare(block.Items[0], item));
        var block = Blocks[index];
        item.Block = block;
        var at = TreeOrder.CountUpTo(CollectionsMarshal.AsSpan(block.Items), item, static (other, item) => Compare(other, item));
        block.Items.Insert(at, item);
        block.SetDirty();
        if (block.Items.Count <= BlockSize) return;
        // A canvas that is filled from first to last gets full blocks.
        var isLast = at == BlockSize && index == Blocks.Count - 1;
        Blocks.Insert(index + 1, new CanvasBlock(this));
        MoveItems(block, isLast ? BlockSize : BlockSize / 2, Blocks[index + 1]);
    }

    public void SetDirty()
    {
        foreach (var block in Blocks) block.SetDirty();
    }

    /// <summary>Removes all items and frees the GPU's buffers.</summary>
    public void Clear()
    {
        foreach (var block in Blocks)
        {
            foreach (var item in block.Items) item.Block = null;
            block.Free();
        }
        Blocks.Clear();
    }

    static int Compare(ICanvasItem a, ICanvasItem b) =>
        a.DrawDepth != b.DrawDepth ? a.DrawDepth.CompareTo(b.DrawDepth) : TreeOrder.Compare(a.Transform, b.Transform);

    void MergeWithNeighbour(CanvasBlock block)
    {
        var index = Blocks.IndexOf(block);
        if (block.Items.Count == 0 && Blocks.Count > 1) Drop(index);
        else if (!TryMerge(index)) TryMerge(index - 1);
    }

    bool TryMerge(int first)
    {
        if (first < 0 || first + 1 >= Blocks.Count || Blocks[first].Items.Count + Blocks[first + 1].Items.Count > MergeSize) return false;
        MoveItems(Blocks[first + 1], 0, Blocks[first]);
        Drop(first + 1);
        return true;
    }

    void Drop(int index)
    {
        Blocks[index].Free();
        Blocks.RemoveAt(index);
    }

    /// <summary>Moves the source's items from an index on to the end of the target.</summary>
    static void MoveItems(CanvasBlock source, int from, CanvasBlock target)
    {
        foreach (var item in CollectionsMarshal.AsSpan(source.Items)[from..])
        {
            item.Block = target;
            target.Items.Add(item);
        }
        source.Items.RemoveRange(from, source.Items.Count - from);
        target.SetDirty();
    }
}
