using System.Runtime.CompilerServices;

namespace TinyJSON;

/// <summary>One JSON value. Nodes are shared by reference, so one may be in several trees. Only arrays and tables are mutable.</summary>
public abstract class Node
{
    public enum Kind { NONE, NULL, BOOLEAN, INT, UINT, DOUBLE, LONG, ULONG, STRING, ARRAY, TABLE }

    /// <summary>The result for a missing key or index. It is never stored in a tree.</summary>
    public static readonly Node empty = new EmptyNode();

    static readonly NullNode s_null = new();
    static readonly BoolNode s_true = new(true), s_false = new(false);

    public static Node NewNull() => s_null;
    public static Node NewBool(bool value) => value ? s_true : s_false;
    public static Node NewInt(int value) => new IntNode(value);
    public static Node NewUInt(uint value) => new UIntNode(value);
    public static Node NewLong(long value) => new LongNode(value);
    public static Node NewULong(ulong value) => new ULongNode(value);
    public static Node NewNumber(double value) => new NumberNode(value);
    public static Node NewString(string value) => new StringNode(value);
    public static Node NewArray() => new ArrayNode([]);
    public static Node NewTable() => new TableNode([]);

    public virtual Kind GetKind() => Kind.NONE;

    public virtual bool IsAny() => true;
    public virtual bool IsNull() => false;
    public virtual bool IsBool() => false;
    public virtual bool IsInt() => false;
    public virtual bool IsLong() => false;
    public virtual bool IsULong() => false;
    public virtual bool IsUInt() => false;
    public virtual bool IsNumber() => false;
    public virtual bool IsString() => false;
    public virtual bool IsArray() => false;
    public virtual bool IsTable() => false;

    public virtual bool AsBool() => throw NoCast("a boolean");
    public virtual int AsInt() => throw NoCast("a 32-bit integer");
    public virtual long AsLong() => throw NoCast("a 64-bit integer");
    public virtual ulong AsULong() => throw NoCast("an unsigned 64-bit integer");
    public virtual uint AsUInt() => throw NoCast("an unsigned 32-bit integer");
    public virtual double AsNumber() => throw NoCast("a number");
    public virtual string AsString() => throw NoCast("a text");

    /// <summary>The live list, not a copy.</summary>
    public virtual List<Node> AsArray() => throw NoCast("an array");

    /// <summary>
    /// The live table, not a copy. It enumerates in Dictionary order: a new key takes the slot freed last, or else goes at the end.
    /// </summary>
    public virtual Dictionary<string, Node> AsTable() => throw NoCast("a table");

    public virtual void Clear() => throw NoSupport("can't be cleared");
    public virtual int Count => throw NoSupport("has no count");

    /// <summary>Writing past the end of an array fills the gap with nulls.</summary>
    public virtual Node this[int index]
    {
        get => empty;
        set => throw NoSupport("takes no value by index");
    }

    public virtual Node this[string key]
    {
        get => empty;
        set => throw NoSupport("takes no value by key");
    }

    public virtual void Remove(string key) => throw NoSupport("has no keys to remove");
    public virtual void Remove(int index) => throw NoSupport("has no elements to remove");

    InvalidCastException NoCast(string wanted) => new($"A JSON value of the kind {GetKind()} isn't {wanted}.");
    NotSupportedException NoSupport(string what) => new($"A JSON value of the kind {GetKind()} {what}.");

    /// <summary>
    /// Compares by content. Kinds must be the same, so the INT 1 and the UINT 1 differ; doubles may differ by less than 1e-05.
    /// </summary>
    public bool ValueEquals(Node? other)
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack()) return false;
        return (this, other) switch
        {
            (NullNode, NullNode) => true,
            (BoolNode x, BoolNode y) => x.b == y.b,
            (IntNode x, IntNode y) => x.i == y.i,
            (UIntNode x, UIntNode y) => x.u == y.u,
            (LongNode x, LongNode y) => x.l == y.l,
            (ULongNode x, ULongNode y) => x.ul == y.ul,
            (NumberNode x, NumberNode y) => Math.Abs(x.d - y.d) < 1e-05,
            (StringNode x, StringNode y) => x.s == y.s,
            (ArrayNode x, ArrayNode y) => SameElements(x.list, y.list),
            (TableNode x, TableNode y) => SameEntries(x.table, y.table),
            _ => false,
        };
    }

    static bool SameElements(List<Node> a, List<Node> b)
    {
        if (a.Count != b.Count) return false;
        for (var n = 0; n < a.Count; n++)
            if (!a[n].ValueEquals(b[n])) return false;
        return true;
    }

    static bool SameEntries(Dictionary<string, Node> a, Dictionary<string, Node> b)
    {
        if (a.Count != b.Count) return false;
        foreach (var (key, value) in a)
            if (!b.TryGetValue(key, out var other) || !value.ValueEquals(other)) return false;
        return true;
    }

    public static bool operator true(Node node) => node.IsAny() && !node.IsNull() && (!node.IsBool() || node.AsBool());
    public static bool operator false(Node node) => !(node ? true : false);

    public static implicit operator Node(bool value) => NewBool(value);
    public static implicit operator Node(int value) => NewInt(value);
    public static implicit operator Node(uint value) => NewUInt(value);
    public static implicit operator Node(double value) => NewNumber(value);
    public static implicit operator Node(long value) => NewLong(value);
    public static implicit operator Node(string value) => NewString(value);
    public static implicit operator Node(List<Node> value) => new ArrayNode(value);
    public static implicit operator Node(Dictionary<string, Node> value) => new TableNode(value);

    public static explicit operator bool(Node node) => node.AsBool();
    public static explicit operator int(Node node) => node.AsInt();
    public static explicit operator uint(Node node) => node.AsUInt();
    public static explicit operator double(Node node) => node.AsNumber();
    public static explicit operator long(Node node) => node.AsLong();
    public static explicit operator string(Node node) => node.AsString();
    public static explicit operator List<Node>(Node node) => node.AsArray();
    public static explicit operator Dictionary<string, Node>(Node node) => node.AsTable();
}
