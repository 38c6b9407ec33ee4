/*
 * Converts between Lua tables and protocol buffer bytes, using message types that a Schema keeps
 * for the environment. A script must load a descriptor before it can encode or decode the types in
 * it. Decoding recurses from PushMessage through PushValue and AddItems and builds its tables on
 * the Lua stack; encoding recurses from WriteMessage through WriteField and WriteValue and appends
 * to one ByteWriter. These helpers address the stack from its top, so a change to what one leaves
 * there breaks its callers. Bad data is signalled by InvalidDataException, which Load and Decode
 * turn into nil and a reason, and Encode into an argument error.
 */
using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using Engine.Lua.Interop;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua.Modules;

/// <summary>
/// The protocol buffers module "pb": load(descriptor), encode(type, table) and decode(type, bytes). load and decode return nil and a reason
/// for bad input. Enum values are decoded as names and 64-bit integers exactly. Absent fields are nil, or their zero value in proto3.
/// </summary>
public static unsafe class Pb
{
    /// <summary>
    /// Keys are held weakly, so an entry here doesn't keep its environment alive. An environment's
    /// empty schema appears on the first call that needs it.
    /// </summary>
    static readonly ConditionalWeakTable<LuaEnv, Schema> s_schemas = [];

    public static void AddTo(LuaEnv env) => Module.Offer(env, "pb", &Open);

    static int Open(LuaStack s)
    {
        lua_createtable(s.State, 0, 3);
        Module.AddFunction(s, "load", &Load);
        Module.AddFunction(s, "encode", &Encode);
        Module.AddFunction(s, "decode", &Decode);
        return 1;
    }

    static int Load(LuaStack s)
    {
        try
        {
            s_schemas.GetOrCreateValue(s.Env).Load(Bytes(s, 1));
            return s.Push(true);
        }
        catch (InvalidDataException e)
        {
            return Module.Refuse(s, e.Message);
        }
    }

    /// <summary>
    /// Callers run this outside their try blocks, so an unknown type raises an error in the script
    /// even from decode, which otherwise returns nil and a reason.
    /// </summary>
    static MessageType FindType(LuaStack s) =>
        s_schemas.GetOrCreateValue(s.Env).Find(s.GetText(1) ?? "")
            ?? throw new LuaArgumentException(1, $"there is no message type '{s.GetText(1)}': load its descriptor first");

    static ReadOnlySpan<byte> Bytes(LuaStack s, int i) =>
        s.BecomesText(i) ? s.GetBytes(i) : throw Conversions.Wrong(s, i, "string");

    /// <summary>
    /// Called once per nested message. The tables and keys of the outer levels stay on the Lua
    /// stack while an inner one is handled, so every level reserves its own slots. Depth starts at
    /// 0: levels 0 to 99 pass and 100 is refused.
    /// </summary>
    static void MakeRoom(LuaStack s, int depth)
    {
        if (depth >= Schema.Deepest) throw new InvalidDataException($"Messages lie deeper than {Schema.Deepest} in each other");
        s.Reserve(8);
    }

    // ---- reading

    static int Decode(LuaStack s)
    {
        var type = FindType(s);
        try
        {
            PushMessage(s, type, Bytes(s, 2), 0);
            return 1;
        }
        catch (InvalidDataException e)
        {
            return Module.Refuse(s, e.Message);
        }
    }

    /// <summary>
    /// Leaves one new table on the stack. If it throws halfway, the unfinished tables remain there
    /// until Module.Refuse clears the stack.
    /// </summary>
    static void PushMessage(LuaStack s, MessageType type, ReadOnlySpan<byte> bytes, int depth)
    {
        var L = s.State;
        MakeRoom(s, depth);
        lua_createtable(L, 0, type.Fields.Count);
        foreach (var field in type.Fields)
        {
            // Defaults go in before the input is read, so that fields which do occur overwrite
            // them.
            if (!field.HasDefault) continue;
            s.Push(field.Name);
            // A number's default goes through PushNumber like a received 0, so a bool becomes
            // false and an enum the name of its value 0, if it has one.
            if (field.Wire == WireReader.Bytes) s.Push("");
            else PushNumber(s, field, 0);
            lua_rawset(L, -3);
        }
        var reader = new WireReader(bytes);
        while (reader.Next(out var number, out var wire))
        {
            // Unknown field numbers are skipped, so data from a sender with a newer schema still
            // decodes. If a single field occurs twice, the last one replaces the first.
            if (type.Find(number) is not { } field) reader.Skip(wire);
            else if (field.IsRepeated) AddItems(s, field, ref reader, wire, depth);
            else
            {
                s.Push(field.Name);
                PushValue(s, field, ref reader, wire, depth);
                lua_rawset(L, -3);
            }
        }
    }

    /// <summary>Appends to a repeated or map field of the message table on top of the stack.</summary>
    static void AddItems(LuaStack s, FieldInfo field, ref WireReader reader, int wire, int depth)
    {
        var L = s.State;
        s.Push(field.Name);
        // The items of a repeated field may be scattered over the message, so a list begun by an
        // earlier occurrence is fetched and continued.
        if (lua_rawget(L, -2) != Table)
        {
            lua_settop(L, -2);
            lua_createtable(L, 0, 0);
            s.Push(field.Name);
            lua_pushvalue(L, -2);
            // The stack now holds message, list, name, list. This stores the list in the message
            // at -4 and leaves one reference on top for the code below.
            lua_rawset(L, -4);
        }
        // The next free index: a list that already has 3 items continues at 4. Maps don't use it.
        var next = (long)lua_rawlen(L, -1) + 1;
        if (wire == WireReader.Bytes && field.Wire != WireReader.Bytes)         // packed encoding, accepted even if not declared
        {
            for (var items = new WireReader(reader.ReadBytes()); !items.IsAtEnd; next++)
            {
                // The block has no tags between its items, so the declared type alone tells how to
                // read them. The bytes 01 02 03 of an int32 field append 1, 2 and 3.
                PushNumber(s, field, items.ReadNumber(field.Wire));
                lua_rawseti(L, -2, next);
            }
        }
        else
        {
            PushValue(s, field, ref reader, wire, depth);
            if (field.Message is { IsMapEntry: true })
            {
                PushPair(s, field.Message);
                // Stores the pair in the map, so a repeated key keeps its last value.
                lua_rawset(L, -3);
            }
            else lua_rawseti(L, -2, next);
        }
        // Pops the list, because PushMessage expects its own table on top again.
        lua_settop(L, -2);
    }

    /// <summary>Replaces the map entry on top of the stack with its key and value.</summary>
    static void PushPair(LuaStack s, MessageType entry)
    {
        var L = s.State;
        for (var number = 1; number <= 2; number++)
        {
            // Find can't return null here, since Schema rejects map entries that lack field 1 or
            // 2.
            s.Push(entry.Find(number)!.Name);
            // The entry lies one slot deeper once the key is pushed: at -2 for number 1 and at -3
            // for number 2.
            lua_rawget(L, -1 - number);
            // In proto3 an omitted scalar key or value has been filled in by PushMessage. An
            // omitted message value has no default, so it ends up here.
            if (s.IsNil(-1)) throw new InvalidDataException("A map has an entry without key or value");
        }
        // A NaN key would raise a Lua error, which would longjmp over this C# frame.
        if (lua_type(L, -2) == Number && double.IsNaN(lua_tonumberx(L, -2, null)))
            throw new InvalidDataException("A map's key is no number");
        // Turns entry, key, value into key, value, entry, so that the next line can pop the entry.
        lua_rotate(L, -3, -1);
        lua_settop(L, -2);
    }

    static void PushValue(LuaStack s, FieldInfo field, ref WireReader reader, int wire, int depth)
    {
        // Packed lists never get here, as AddItems has taken them apart, so any difference means
        // the data doesn't fit the descriptor.
        if (wire != field.Wire) throw new InvalidDataException($"The field {field.Name} has the wire type {wire}, not {field.Wire}");
        if (field.Message != null) PushMessage(s, field.Message, reader.ReadBytes(), depth + 1);
        else if (wire == WireReader.Bytes) s.PushBytes(reader.ReadBytes());
        else PushNumber(s, field, reader.ReadNumber(wire));
    }

    /// <summary>
    /// Takes the raw bits from the wire and gives them the meaning of the field's type. ReadNumber
    /// is the inverse, so change both together.
    /// </summary>
    static void PushNumber(LuaStack s, FieldInfo field, ulong value)
    {
        switch (field.Type)
        {
            case FieldType.Double: s.Push(BitConverter.UInt64BitsToDouble(value)); break;
            case FieldType.Float: s.Push(BitConverter.UInt32BitsToSingle((uint)value)); break;
            case FieldType.Bool: s.Push(value != 0); break;
            // Negative values arrive extended to 64 bits, and the low 32 bits restore them:
            // sixteen hex digits F give -1.
            case FieldType.Int32 or FieldType.SFixed32: s.Push((int)value); break;
            case FieldType.UInt32 or FieldType.Fixed32: s.Push((uint)value); break;
            // Undoes ZigZag: 3 becomes 1 ^ -1 = -2, and 4 becomes 2 ^ 0 = 2.
            case FieldType.SInt32 or FieldType.SInt64: s.Push((long)(value >> 1) ^ -(long)(value & 1)); break;
            case FieldType.Enum when field.Enum!.FindName((int)value) is { } name: s.Push(name); break;
            // A number without a name is passed on as it is, and encode accepts it again.
            case FieldType.Enum: s.Push((int)value); break;
            // Lua integers are signed, so unsigned 64-bit values from 2^63 on appear negative.
            // Encoding casts them back to the same bits.
            default: s.Push((long)value); break;
        }
    }

    // ---- writing; avoid allocating in Lua here, because a collection could run finalisers that change the tables

    static int Encode(LuaStack s)
    {
        var type = FindType(s);
        // Puts the table on top, where WriteMessage expects it. A missing argument becomes nil and
        // is rejected there.
        lua_settop(s.State, 2);
        var writer = new ByteWriter();
        try
        {
            WriteMessage(s, type, ref writer, 0);
            s.PushBytes(writer.Written);
            return 1;
        }
        catch (InvalidDataException e)
        {
            throw new LuaArgumentException(2, e.Message);
        }
        finally
        {
            writer.Dispose();
        }
    }

    /// <summary>Encodes the table on top of the stack without popping it.</summary>
    static void WriteMessage(LuaStack s, MessageType type, ref ByteWriter writer, int depth)
    {
        var L = s.State;
        MakeRoom(s, depth);
        if (lua_type(L, -1) != Table) throw Conversions.Wrong(s, -1, "table");
        // Goes by the schema and not by the table's keys, so keys that the type doesn't have are
        // ignored.
        foreach (var field in type.Fields)
        {
            s.Push(field.Name);
            lua_rawget(L, -2);
            try
            {
                if (!s.IsNil(-1)) WriteField(s, field, ref writer, depth);
            }
            catch (Exception e) when (e is LuaArgumentException or InvalidDataException)
            {
                // Each level puts its field name in front, so the script sees a path such as
                // "hero: level: ..." to the bad value.
                throw new InvalidDataException($"{field.Name}: {e.Message}");
            }
            lua_settop(L, -2);
        }
    }

    /// <summary>
    /// Encodes the value on top of the stack and leaves it there for WriteMessage to pop.
    /// </summary>
    static void WriteField(LuaStack s, FieldInfo field, ref ByteWriter writer, int depth)
    {
        var L = s.State;
        if (!field.IsRepeated)
        {
            WriteValue(s, field, ref writer, depth);
            return;
        }
        if (lua_type(L, -1) != Table) throw Conversions.Wrong(s, -1, "table");
        if (field.Message is { IsMapEntry: true })
        {
            WriteMap(s, field, ref writer, depth);
            return;
        }
        var count = (long)lua_rawlen(L, -1);
        var start = 0;
        if (field.IsPacked)
        {
            // An empty list is left out altogether, without a tag.
            if (count == 0) return;
            writer.WriteTag(field.Number, WireReader.Bytes);
            start = writer.Length;
        }
        for (var n = 1L; n <= count; n++)
        {
            lua_rawgeti(L, -1, n);
            if (field.IsPacked) WriteNumber(s, field, ref writer);
            else WriteValue(s, field, ref writer, depth);
            lua_settop(L, -2);
        }
        // The length precedes the items but is known only after writing them. Field 4 with the
        // items 1, 2, 3 becomes 22 03 01 02 03.
        if (field.IsPacked) writer.InsertLength(start);
    }

    /// <summary>Encodes a map from a copy, because pushing names may run a Lua finaliser that changes the map.</summary>
    static void WriteMap(LuaStack s, FieldInfo field, ref ByteWriter writer, int depth)
    {
        var L = s.State;
        // An absolute index, because the call below pushes more onto the stack.
        var map = lua_gettop(L);
        using var call = new LuaCall(s.Env, s.Env.Cage.Flatten);
        lua_pushvalue(L, map);
        call.Run(2);
        var pairs = lua_gettop(L) - 1;
        var count = call.Get<long>(2);
        // The copy holds keys and values in turn, and count covers both: two entries give 4, so n
        // is 1 and then 3.
        for (var n = 1L; n <= count; n += 2)
        {
            writer.WriteTag(field.Number, WireReader.Bytes);
            var start = writer.Length;
            for (var part = 0; part < 2; part++)
            {
                lua_rawgeti(L, pairs, n + part);
                // An entry is a message with the key as field 1 and the value as field 2. It
                // counts as a level of its own, as in decoding, so both directions share one depth
                // limit.
                WriteValue(s, field.Message!.Find(part + 1)!, ref writer, depth + 1);
                lua_settop(L, -2);
            }
            writer.InsertLength(start);
        }
    }

    static void WriteValue(LuaStack s, FieldInfo field, ref ByteWriter writer, int depth)
    {
        writer.WriteTag(field.Number, field.Wire);
        if (field.Wire != WireReader.Bytes)
        {
            WriteNumber(s, field, ref writer);
            return;
        }
        var start = writer.Length;
        if (field.Message != null) WriteMessage(s, field.Message, ref writer, depth + 1);
        else writer.Write(Bytes(s, -1));
        writer.InsertLength(start);
    }

    static void WriteNumber(LuaStack s, FieldInfo field, ref ByteWriter writer)
    {
        var value = ReadNumber(s, field);
        switch (field.Wire)
        {
            case WireReader.Varint: writer.WriteVarint(value); break;
            case WireReader.Fixed64:
                BinaryPrimitives.WriteUInt64LittleEndian(writer.Reserve(8), value);
                writer.Add(8);
                break;
            default:
                // Cutting to 32 bits loses nothing: ReadNumber has extended a negative sfixed32,
                // and the low half is its exact form.
                BinaryPrimitives.WriteUInt32LittleEndian(writer.Reserve(4), (uint)value);
                writer.Add(4);
                break;
        }
    }

    /// <summary>
    /// Returns the value on top of the stack as the bits that WriteNumber sends, without popping
    /// it.
    /// </summary>
    static ulong ReadNumber(LuaStack s, FieldInfo field)
    {
        // What is sent or stored must be what the script has written, so nothing is cut off here.
        if (field.Type is not (FieldType.Double or FieldType.Float) && lua_type(s.State, -1) == Number && !s.IsWhole(-1))
            throw Conversions.Wrong(s, -1, "whole number");
        switch (field.Type)
        {
            case FieldType.Double: return BitConverter.DoubleToUInt64Bits(s.Get<double>(-1));
            case FieldType.Float: return BitConverter.SingleToUInt32Bits(s.Get<float>(-1));
            case FieldType.Bool: return s.Get<bool>(-1) ? 1ul : 0;
            // The cast extends the sign to 64 bits, the form in which protocol buffers send a
            // negative int32.
            case FieldType.Int32 or FieldType.SFixed32: return (ulong)s.Get<int>(-1);
            case FieldType.UInt32 or FieldType.Fixed32: return s.Get<uint>(-1);
            // ZigZag maps -1 to 1, 1 to 2 and -2 to 3.
            case FieldType.SInt32: return ZigZag(s.Get<int>(-1));
            case FieldType.SInt64: return ZigZag(s.Get<long>(-1));
            case FieldType.Enum when lua_type(s.State, -1) == Native.String:
                return field.Enum!.TryGetValue(s.GetText(-1)!, out var value)
                    ? (ulong)value
                    : throw new InvalidDataException($"there is no value '{s.GetText(-1)}' of {field.TypeName}");
            case FieldType.Enum: return (ulong)s.Get<int>(-1);
            default: return (ulong)s.Get<long>(-1);
        }
    }

    /// <summary>ZigZag encoding, which keeps small negative numbers short.</summary>
    static ulong ZigZag(long value) => (ulong)(value << 1 ^ value >> 63);
}
