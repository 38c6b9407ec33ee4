namespace TinyJSON;

/// <summary>A JSON array. It uses the given list without copying it.</summary>
sealed class ArrayNode(List<Node> value) : Node
{
    public readonly List<Node> list = value;

    public override Kind GetKind() => Kind.ARRAY;
    public override bool IsArray() => true;
    public override List<Node> AsArray() => list;
    public override void Clear() => list.Clear();
    public override int Count => list.Count;

    public override Node this[int index]
    {
        get => (uint)index < (uint)list.Count ? list[index] : empty;
        set
        {
            while (list.Count < index) list.Add(NewNull());
            if (index == list.Count) list.Add(value);
            else list[index] = value;
        }
    }

    public override void Remove(int index)
    {
        if (index < list.Count) list.RemoveAt(index);
    }

    public override string ToString() => $"array of {list.Count}";
}
