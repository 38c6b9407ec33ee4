using System.Runtime.CompilerServices;
using System.Text;
using static TinyJSON.TYPE_FLAG;

namespace TinyJSON;

/// <summary>
/// Writes the binary JSON that Parser.LoadBinary reads, each number in the shortest form that comes back as the same kind.
/// For servers and tools: the client only reads it.
/// </summary>
public static class BinaryPrinter
{
    public static byte[] Bytes(Node node)
    {
        var output = new MemoryStream();
        Write(new BinaryWriter(output), node);
        return output.ToArray();
    }

    static void Write(BinaryWriter output, Node node)
    {
        void Flag(TYPE_FLAG flag) => output.Write((byte)flag);

        RuntimeHelpers.EnsureSufficientExecutionStack();
        switch (node)
        {
            case NullNode: Flag(TYPE_NULL); break;
            case BoolNode value: Flag(value.b ? TYPE_TRUE : TYPE_FALSE); break;
            case IntNode { i: >= sbyte.MinValue and <= sbyte.MaxValue } value: Flag(TYPE_INT8); output.Write((sbyte)value.i); break;
            case IntNode { i: >= short.MinValue and <= short.MaxValue } value: Flag(TYPE_INT16); output.Write((short)value.i); break;
            case IntNode value: Flag(TYPE_INT32); output.Write(value.i); break;
            case UIntNode { u: <= byte.MaxValue } value: Flag(TYPE_UINT8); output.Write((byte)value.u); break;
            case UIntNode { u: <= ushort.MaxValue } value: Flag(TYPE_UINT16); output.Write((ushort)value.u); break;
            case UIntNode value: Flag(TYPE_UINT32); output.Write(value.u); break;
            case LongNode value: Flag(TYPE_INT64); output.Write(value.l); break;
            case ULongNode value: Flag(TYPE_UINT64); output.Write(value.ul); break;
            case NumberNode value: Flag(TYPE_DOUBLE); output.Write(value.d); break;
            case StringNode value: WriteText(output, value.s); break;
            case ArrayNode array:
                Flag(TYPE_ARRAY);
                output.Write(array.Count);
                foreach (var value in array.list) Write(output, value);
                break;
            case TableNode table:
                Flag(TYPE_TABLE);
                output.Write(table.Count);
                foreach (var (key, value) in table.table)
                {
                    WriteText(output, key);
                    Write(output, value);
                }
                break;
            default:
                throw new ArgumentException("A tree that holds Node.empty can't be written.");
        }
    }

    static void WriteText(BinaryWriter output, string text)
    {
        var utf8 = Encoding.UTF8.GetBytes(text);
        output.Write((byte)TYPE_STRING);
        output.Write(utf8.Length);
        output.Write(utf8);
    }
}
