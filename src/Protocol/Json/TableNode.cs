namespace TinyJSON;

/// <summary>A JSON object. It uses the given dictionary without copying it.</summary>
sealed class TableNode(Dictionary<string, Node> value) : Node
{
    public readonly Dictionary<string, Node> table = value;

    public override Kind GetKind() => Kind.TABLE;
    public override bool IsTable() => true;
    public override Dictionary<string, Node> AsTable() => table;
    public override void Clear() => table.Clear();
    public override int Count => table.Count;

    public override Node this[string key]
    {
        get => table.GetValueOrDefault(key, empty);
        set => table[key] = value;
    }

    public override void Remove(string key) => table.Remove(key);

    public override string ToString() => $"table of {table.Count}";
}
