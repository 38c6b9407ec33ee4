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
        return unserialize(data, 0);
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

    /// <param name="depth">How many containers are open around the value.</param>
    Node unserialize(ReadOnlySpan<byte> data, int depth)
    {
        if (!HasRoom()) throw new ArgumentException(Error);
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
            case TYPE_ARRAY or TYPE_TABLE when IsTooDeep(depth): throw new ArgumentException(Error);
            case TYPE_ARRAY:
                var list = new List<Node>();   // not preallocated, because the count is untrusted
                for (var count = TakeInt(data); count > 0; count--) list.Add(unserialize(data, depth + 1));
                return list;
            case TYPE_TABLE:
                var table = new Dictionary<string, Node>();
                for (var count = TakeInt(data); count > 0; count--)
                {
                    var key = readStr(data);
                    table[key] = unserialize(data, depth + 1);
                }
                return table;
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
