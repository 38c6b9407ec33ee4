/*
 * Converts between Lua values and JSON text, with one recursive function for each direction:
 * PushValue builds values on the Lua stack from a Utf8JsonReader, and Write appends to a
 * ByteWriter. Lua tables can't tell an empty array from an empty object, nor hold nil, so two
 * marker metatables and a null sentinel carry that information. Decode and Encode first put these
 * at fixed stack slots, on which the code below them relies. Malformed text makes decode return
 * nil and a reason, while a value without a JSON form makes encode raise an argument error.
 */
using System.Buffers;
using System.Text.Json;
using Engine.Lua.Interop;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua.Modules;

/// <summary>
/// The module "rapidjson": encode(value) returns JSON text, and decode(text) a value, or nil and a reason. `null` is JSON's null. An empty
/// table encodes as an object unless marked with `array`, as all decoded arrays are. `object` forces a list to encode as an object.
/// </summary>
public static unsafe class RapidJson
{
    /// <summary>
    /// Limits both directions, since both recurse. When writing, it also ends the walk through a
    /// table that contains itself.
    /// </summary>
    const int Deepest = 200;
    /// <summary>
    /// Registry names of the marker metatables. Every use of a name gets the same table, so a mark
    /// can be recognised by its address.
    /// </summary>
    const string ArrayMark = "rapidjson.array", ObjectMark = "rapidjson.object";

    /// <summary>The sentinel for JSON null. Any object works, because a C# object always maps to the same Lua value.</summary>
    static readonly object s_null = new Null();

    /// <summary>
    /// The bytes that JSON strings must escape: control characters, quote and backslash. Others,
    /// including those of multi-byte UTF-8 letters, are copied unchanged.
    /// </summary>
    static readonly SearchValues<byte> s_escaped =
        SearchValues.Create([.. Enumerable.Range(0, 32).Select(i => (byte)i), (byte)'"', (byte)'\\']);

    sealed class Null
    {
        public override string ToString() => "null";
    }

    public static void AddTo(LuaEnv env) => Module.Offer(env, "rapidjson", &Open);

    static int Open(LuaStack s)
    {
        lua_createtable(s.State, 0, 5);
        Module.AddFunction(s, "encode", &Encode);
        Module.AddFunction(s, "decode", &Decode);
        Module.AddFunction(s, "array", &MarkArray);
        Module.AddFunction(s, "object", &MarkObject);
        s.Push("null");
        s.Push(s_null);
        lua_rawset(s.State, -3);
        return 1;
    }

    static int MarkArray(LuaStack s) => Mark(s, ArrayMark);

    static int MarkObject(LuaStack s) => Mark(s, ObjectMark);

    /// <summary>Sets the marker metatable on the given table, or on a new one.</summary>
    static int Mark(LuaStack s, string mark)
    {
        var L = s.State;
        // A given table is marked in place and returned itself, and the mark replaces any
        // metatable it had.
        if (s.IsNil(1)) lua_createtable(L, 0, 0);
        else if (lua_type(L, 1) == Table) lua_pushvalue(L, 1);
        else throw Conversions.Wrong(s, 1, "table");
        Module.PushKept(s, mark);
        lua_setmetatable(L, -2);
        return 1;
    }

    // ---- reading

    static int Decode(LuaStack s)
    {
        var L = s.State;
        if (lua_type(L, 1) != Native.String) throw Conversions.Wrong(s, 1, "string");
        // Drops extra arguments, so that the marker lands at index 2 and the sentinel at 3, where
        // PushValue looks for them.
        lua_settop(L, 1);
        Module.PushKept(s, ArrayMark);
        s.Push(s_null);
        try
        {
            var reader = new Utf8JsonReader(s.GetBytes(1), new JsonReaderOptions { MaxDepth = Deepest });
            // Moves to the first token. Empty text throws here and so is refused like other bad
            // JSON.
            reader.Read();
            PushValue(s, ref reader);
            reader.Read();                          // throws if anything follows the value
            return 1;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or InvalidDataException)
        {
            return Module.Refuse(s, e.Message);
        }
    }

    /// <summary>Pushes the current JSON value. It expects the array marker at stack index 2 and the null sentinel at 3.</summary>
    static void PushValue(LuaStack s, ref Utf8JsonReader reader)
    {
        var L = s.State;
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                // An outer table stays on the stack while its contents are built, so every level
                // needs its own slots.
                s.Reserve(8);
                lua_createtable(L, 0, 0);
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    PushText(s, ref reader);
                    reader.Read();
                    PushValue(s, ref reader);
                    // JSON null arrives as the sentinel, so the key survives; storing nil would
                    // drop it. A repeated key keeps its last value.
                    lua_rawset(L, -3);
                }
                break;
            case JsonTokenType.StartArray:
                s.Reserve(8);
                lua_createtable(L, 0, 0);
                // Marks the table as an array, so that an empty one encodes as [] again and not as
                // {}.
                lua_pushvalue(L, 2);
                lua_setmetatable(L, -2);
                for (var n = 1; reader.Read() && reader.TokenType != JsonTokenType.EndArray; n++)
                {
                    PushValue(s, ref reader);
                    lua_rawseti(L, -2, n);
                }
                break;
            case JsonTokenType.String: PushText(s, ref reader); break;
            case JsonTokenType.Number:
                // Keeps 64-bit integers exact. Numbers with a fraction or exponent, or beyond that
                // range such as 9223372036854775808, become floats.
                if (reader.TryGetInt64(out var whole)) s.Push(whole);
                else s.Push(reader.GetDouble());
                break;
            case JsonTokenType.Null: lua_pushvalue(L, 3); break;
            default: s.Push(reader.TokenType == JsonTokenType.True); break;
        }
    }

    /// <summary>
    /// Pushes the current string or property name. Text without escapes is pushed straight from the
    /// input.
    /// </summary>
    static void PushText(LuaStack s, ref Utf8JsonReader reader)
    {
        if (!reader.ValueIsEscaped)
        {
            s.PushBytes(reader.ValueSpan);
            return;
        }
        using var text = new ByteWriter();
        var length = reader.CopyString(text.Reserve(reader.ValueSpan.Length));
        text.Add(length);
        s.PushBytes(text.Written);
    }

    // ---- writing; avoid allocating in Lua here, because a collection could run finalisers that change the tables

    static int Encode(LuaStack s)
    {
        var L = s.State;
        // Fixes the markers at indexes 2 and 3. A missing argument becomes nil and is written as
        // null.
        lua_settop(L, 1);
        Module.PushKept(s, ArrayMark);
        Module.PushKept(s, ObjectMark);
        var writer = new ByteWriter();
        try
        {
            // Write pops its value, so it gets a copy.
            lua_pushvalue(L, 1);
            Write(s, ref writer, lua_topointer(L, 2), lua_topointer(L, 3), 0);
            s.PushBytes(writer.Written);
            return 1;
        }
        catch (InvalidDataException e)
        {
            throw new LuaArgumentException(1, e.Message);
        }
        finally
        {
            writer.Dispose();
        }
    }

    /// <summary>Encodes and pops the value on top of the stack.</summary>
    static void Write(LuaStack s, ref ByteWriter writer, nint arrayMark, nint objectMark, int depth)
    {
        var L = s.State;
        switch (lua_type(L, -1))
        {
            case Nil: writer.Write("null"u8); break;
            case Native.Boolean: writer.Write(lua_toboolean(L, -1) != 0 ? "true"u8 : "false"u8); break;
            case Number: WriteNumber(L, ref writer); break;
            case Native.String: WriteText(s.GetBytes(-1), ref writer); break;
            case Table:
                // The outermost table has depth 0, so 200 levels pass and the next fails, as with
                // the reader's MaxDepth.
                if (depth == Deepest) throw new LuaArgumentException(1, $"a table in it lies deeper than {Deepest}, or contains itself");
                s.Reserve(8);
                WriteTable(s, ref writer, arrayMark, objectMark, depth + 1);
                break;
            case UserData when s.GetObject(-1) == s_null: writer.Write("null"u8); break;
            default: throw new LuaArgumentException(1, $"a {Conversions.Describe(s, -1)} can't be JSON");
        }
        // Popping the value leaves the key on top when WriteTable walks an object, which lua_next
        // needs to go on.
        lua_settop(L, -2);
    }

    /// <summary>
    /// Chooses between array and object for the table on top of the stack. The caller pops it.
    /// </summary>
    static void WriteTable(LuaStack s, ref ByteWriter writer, nint arrayMark, nint objectMark, int depth)
    {
        var L = s.State;
        nint mark = 0;
        // A metatable other than the two markers has no influence: the table is then judged by its
        // content.
        if (lua_getmetatable(L, -1) != 0)
        {
            mark = lua_topointer(L, -1);
            lua_settop(L, -2);
        }
        var count = (long)lua_rawlen(L, -1);
        // A table marked as array is written from 1 to count, whatever other keys it has. An
        // unmarked one must pass IsList, and an empty one becomes an object.
        if (mark == arrayMark || mark != objectMark && count > 0 && IsList(L, count))
        {
            writer.Write((byte)'[');
            for (var n = 1L; n <= count; n++)
            {
                if (n > 1) writer.Write((byte)',');
                // A hole yields nil, which Write turns into null, so later items keep their
                // positions.
                lua_rawgeti(L, -1, n);
                Write(s, ref writer, arrayMark, objectMark, depth);
            }
            writer.Write((byte)']');
            return;
        }
        var start = writer.Length;
        lua_pushnil(L);
        while (lua_next(L, -2) != 0)
        {
            // An unchanged length means that no entry has been written yet, so this one opens the
            // object instead of following a comma.
            writer.Write(writer.Length == start ? (byte)'{' : (byte)',');
            WriteKey(s, ref writer);
            writer.Write((byte)':');
            Write(s, ref writer, arrayMark, objectMark, depth);
        }
        writer.Write(writer.Length == start ? "{}"u8 : "}"u8);
    }

    /// <summary>
    /// Whether a table has no other keys than 1 to count, and more than half of these. Its holes are then written as null.
    /// </summary>
    static bool IsList(nint L, long count)
    {
        var found = 0;
        lua_pushnil(L);
        while (lua_next(L, -2) != 0)
        {
            found++;
            // Pops the value. The key must stay, both for the test below and for the next
            // lua_next.
            lua_settop(L, -2);
            if (lua_isinteger(L, -1) != 0 && lua_tointegerx(L, -1, null) is > 0 and var key && key <= count) continue;
            // Leaving early, the key must be popped here; at the normal end lua_next has done
            // that.
            lua_settop(L, -2);
            return false;
        }
        // With count 4, 3 keys are needed, as 2 > 2 fails. Without this, a sparse table could grow
        // into long runs of null.
        return found > count / 2;
    }

    /// <summary>Writes the table key at stack index -2.</summary>
    static void WriteKey(LuaStack s, ref ByteWriter writer)
    {
        var L = s.State;
        // Brings a copy to the top, where WriteNumber reads, and leaves the original for lua_next.
        lua_pushvalue(L, -2);
        if (lua_type(L, -1) == Native.String) WriteText(s.GetBytes(-1), ref writer);
        else if (lua_type(L, -1) == Number)
        {
            // JSON keys are strings, so the key 1 is written as "1" and comes back from decode as
            // text.
            writer.Write((byte)'"');
            WriteNumber(L, ref writer);
            writer.Write((byte)'"');
        }
        else throw new LuaArgumentException(1, $"a {Conversions.Describe(s, -1)} can't be a key in JSON");
        lua_settop(L, -2);
    }

    static void WriteNumber(nint L, ref ByteWriter writer)
    {
        // Enough for the longest results: 20 characters for a 64-bit integer and 24 for a double.
        const int Longest = 32;
        int length;
        if (lua_isinteger(L, -1) != 0) lua_tointegerx(L, -1, null).TryFormat(writer.Reserve(Longest), out length);
        else
        {
            var value = lua_tonumberx(L, -1, null);
            // JSON has no form for NaN and the infinities.
            if (!double.IsFinite(value)) throw new LuaArgumentException(1, $"{value} can't be JSON");
            value.TryFormat(writer.Reserve(Longest), out length);
        }
        writer.Add(length);
    }

    static void WriteText(ReadOnlySpan<byte> text, ref ByteWriter writer)
    {
        writer.Write((byte)'"');
        int plain;
        // Copies the run before each byte that needs an escape, then goes on behind that byte.
        while ((plain = text.IndexOfAny(s_escaped)) >= 0)
        {
            writer.Write(text[..plain]);
            var value = text[plain];
            text = text[(plain + 1)..];
            var letter = value switch
            {
                (byte)'\n' => 'n',
                (byte)'\t' => 't',
                (byte)'\r' => 'r',
                (byte)'"' => '"',
                (byte)'\\' => '\\',
                _ => 'u',
            };
            writer.Write((byte)'\\');
            writer.Write((byte)letter);
            if (letter != 'u') continue;
            writer.Write("00"u8);
            writer.Write((byte)(value < 16 ? '0' : '1'));
            writer.Write((byte)"0123456789abcdef"[value & 15]);
        }
        writer.Write(text);
        writer.Write((byte)'"');
    }
}
