using System.Buffers.Binary;
using System.Text;
using static TinyJSON.TYPE_FLAG;

namespace TinyJSON;

partial struct Parser
{
    /// <summary>Reads binary JSON. Damaged data raises an ArgumentException.</summary>
    public Node LoadBinary(byte[] data)
    {
        ArgumentNullException.ThrowIfNull(data);
        _keys ??= new KeyCache();
        m_index = 0;
        Begin();
        return ReadTree(data);
    }

    /// <summary>
    /// Reads an update. A table is merged into root in place, and root is returned: a null deletes its key, nested tables are merged, and
    /// other values replace. An update that isn't a table is returned as the new tree. If this throws, root is unchanged.
    /// </summary>
    public Node LoadBinary(byte[] data, Node root)
    {
        var update = LoadBinary(data);
        if (update is not TableNode changes) return update;
        if (root is not TableNode table) throw new ArgumentException($"A table of changes can't be merged into the kind {root.GetKind()}.");
        Merge(table.table, changes.table);
        return root;
    }

    /// <summary>Merges without recursion, so that a deep tree can't overflow the stack and leave the merge half done.</summary>
    static void Merge(Dictionary<string, Node> table, Dictionary<string, Node> changes)
    {
        var pending = new Queue<(Dictionary<string, Node> Table, Dictionary<string, Node> Changes)>();
        pending.Enqueue((table, changes));
        while (pending.TryDequeue(out var next))
        {
            foreach (var (key, value) in next.Changes)
            {
                if (value is TableNode inner && next.Table.GetValueOrDefault(key) is TableNode old)
                    pending.Enqueue((old.table, inner.table));
                else if (value is NullNode) next.Table.Remove(key);
                else next.Table[key] = value;
            }
        }
    }

    /// <summary>Reads a value with all that it contains. There is no recursion, because the data may be nested to any depth.</summary>
    Node ReadTree(ReadOnlySpan<byte> data)
    {
        _unfilled ??= new Stack<(Node, int)>();
        _unfilled.Clear();                      // damaged data may have left some
        Node? root = null;
        do
        {
            _unfilled.TryPop(out var inner);
            var key = inner.Container is TableNode ? readStr(data) : "";
            var value = unserialize(data, out var count);
            if (inner.Container is TableNode table) table.table[key] = value;
            else if (inner.Container is ArrayNode array) array.list.Add(value);
            else root = value;
            if (inner.Missing > 1) _unfilled.Push((inner.Container, inner.Missing - 1));
            if (count > 0) _unfilled.Push((value, count));
        }
        while (_unfilled.Count > 0);
        return root!;
    }

    /// <summary>Reads one value. An array or a table is still empty, and count tells how many values follow for it.</summary>
    Node unserialize(ReadOnlySpan<byte> data, out int count)
    {
        if (!HasRoom()) throw new ArgumentException(Error);
        count = 0;
        var flag = (TYPE_FLAG)Take(data, 1)[0];
        switch (flag)
        {
            case TYPE_INT8: return Node.NewInt((sbyte)Take(data, 1)[0]);
            case TYPE_UINT8: return Node.NewUInt(Take(data, 1)[0]);
            case TYPE_INT16: return Node.NewInt(BinaryPrimitives.ReadInt16LittleEndian(Take(data, 2)));
            case TYPE_UINT16: return Node.NewUInt(BinaryPrimitives.ReadUInt16LittleEndian(Take(data, 2)));
            case TYPE_INT32: return Node.NewInt(TakeInt(data));
            case TYPE_UINT32: return Node.NewUInt((uint)TakeInt(data));
            case TYPE_INT64: return Node.NewLong(BinaryPrimitives.ReadInt64LittleEndian(Take(data, 8)));
            case TYPE_UINT64: return Node.NewULong(BinaryPrimitives.ReadUInt64LittleEndian(Take(data, 8)));
            case TYPE_DOUBLE: return Node.NewNumber(BinaryPrimitives.ReadDoubleLittleEndian(Take(data, 8)));
            case TYPE_TRUE: return Node.NewBool(true);
            case TYPE_FALSE: return Node.NewBool(false);
            case TYPE_NULL: return Node.NewNull();
            case TYPE_STRING: return Node.NewString(Encoding.UTF8.GetString(Take(data, TakeInt(data))));
            case TYPE_ARRAY:
                count = TakeInt(data);
                return Node.NewArray();         // not preallocated, because the count is untrusted
            case TYPE_TABLE:
                count = TakeInt(data);
                return Node.NewTable();
            default:
                throw new ArgumentException($"Binary JSON has no type {(int)flag} (at byte {m_index - 1}).");
        }
    }

    string readStr(ReadOnlySpan<byte> data)
    {
        var flag = (TYPE_FLAG)Take(data, 1)[0];
        if (flag != TYPE_STRING) throw new ArgumentException($"A key in binary JSON has the type {flag} (at byte {m_index - 1}).");
        return _keys!.Get(Take(data, TakeInt(data)));
    }

    int TakeInt(ReadOnlySpan<byte> data) => BinaryPrimitives.ReadInt32LittleEndian(Take(data, 4));

    ReadOnlySpan<byte> Take(ReadOnlySpan<byte> data, int length)
    {
        if ((uint)length > (uint)(data.Length - m_index))
            throw new ArgumentOutOfRangeException(nameof(data),
                $"Binary JSON ends inside of a value (byte {m_index} of {data.Length}, {(uint)length} needed).");
        m_index += length;
        return data.Slice(m_index - length, length);
    }
}
