/*
 * Lets scripts build and change C data through functions that take their arguments from the Lua
 * stack. AddTo registers CValue as a class and offers the module, whose table Open builds. Type
 * texts go through FindType to the environment's CDeclarations, and values through Assign on the
 * way in and Push on the way out. Part picks elements, which share memory with the whole, so
 * writing to a nested one changes its owner. Errors of the parser and of element lookup are
 * rethrown as LuaArgumentException.
 */
using System.Runtime.CompilerServices;
using Engine.Lua.Interop;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua.Modules;

/// <summary>
/// The module "ffi": C numbers, arrays and structs in bounds-checked memory. It has cdef(declarations), new(type, values), sizeof(type or
/// value), string(value, length), copy(target, source, length) and fill(target, length, byte). It can't load libraries or call C functions,
/// because downloaded scripts must not do either.
/// </summary>
public static unsafe class Ffi
{
    const int Largest = 1 << 28;                    // bytes; one call must not exhaust memory

    /// <summary>
    /// Keeps what cdef declared for later calls in the same environment. The keys are weak, so an
    /// entry doesn't keep its environment alive.
    /// </summary>
    static readonly ConditionalWeakTable<LuaEnv, CDeclarations> s_declarations = [];

    public static void AddTo(LuaEnv env)
    {
        env.Classes.Add(typeof(CValue), null, &Fill);
        Module.Offer(env, "ffi", &Open);
    }

    static void Fill(LuaClass c)
    {
        c.Item(&Get, &Set, hasTextKeys: true);
        c.Operator("__len", &Count);
    }

    static int Open(LuaStack s)
    {
        var L = s.State;
        lua_createtable(L, 0, 9);
        Module.AddFunction(s, "cdef", &Declare);
        Module.AddFunction(s, "new", &New);
        Module.AddFunction(s, "sizeof", &SizeOf);
        Module.AddFunction(s, "string", &ToText);
        Module.AddFunction(s, "copy", &Copy);
        Module.AddFunction(s, "fill", &FillBytes);
        Module.AddFunction(s, "load", &Refuse);
        // Adds C as an empty table whose metatable refuses lookups. lua_setmetatable pops the
        // metatable, which leaves module, "C" and the empty table for lua_rawset to join; the
        // module is then on top, as the one result.
        s.Push("C");
        lua_createtable(L, 0, 0);
        lua_createtable(L, 0, 1);
        Module.AddFunction(s, "__index", &Refuse);
        lua_setmetatable(L, -2);
        lua_rawset(L, -3);
        return 1;
    }

    static int Refuse(LuaStack s) => throw new LuaArgumentException(0, "native code is out of scripts' reach");

    static CDeclarations Declarations(LuaStack s) => s_declarations.GetOrCreateValue(s.Env);

    static string Text(LuaStack s, int i) => s.GetText(i) ?? throw Conversions.Wrong(s, i, "string");

    /// <summary>
    /// Types are stored while the text is parsed, so those before a mistake stay declared.
    /// OverflowException comes from the checked size arithmetic, for instance for an array of too
    /// many items.
    /// </summary>
    static int Declare(LuaStack s)
    {
        try
        {
            Declarations(s).Add(Text(s, 1));
            return 0;
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw new LuaArgumentException(1, e.Message);
        }
    }

    /// <summary>
    /// On return, count is null if a "?" in the type used it up. New tells by this whether argument
    /// 2 was a length or a first value.
    /// </summary>
    static CType FindType(LuaStack s, ref int? count)
    {
        try
        {
            return Declarations(s).Find(Text(s, 1), ref count);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw new LuaArgumentException(1, e.Message);
        }
    }

    /// <summary>
    /// Implements new("int[3]", 1, 2), new("int[?]", 3) and new("struct point", { x = 1 }). new("int8_t", 300) gives the number 44.
    /// </summary>
    static int New(LuaStack s)
    {
        var count = s.Is<int>(2) ? s.Get<int>(2) : (int?)null;
        var hadCount = count != null;
        var type = FindType(s, ref count);
        // Parsing only computes sizes, so a huge type is refused here before any memory is taken
        // for it.
        if (type.Size > Largest) throw new LuaArgumentException(1, $"'{type.Name}' takes more than {Largest} bytes");
        var value = new CValue(type, new byte[type.Size]);
        // For new("int[?]", 3) the length is used up, so values start at argument 3. For
        // new("int[3]", 1, 2) the 1 remains a value, and they start at 2.
        var first = hadCount && count == null ? 3 : 2;
        var given = s.Count - first + 1;
        // A single value stands for the whole, such as a table or a string. Several go to the
        // elements or fields in order, and one too many throws. With none, the new array's zeros
        // remain.
        if (given == 1) Assign(s, value, first);
        else
        {
            for (var i = 0; i < given; i++) Assign(s, Part(s, value, type.Item != null ? i : NameOf(s, type, i)), first + i);
        }
        return Push(s, value);
    }

    static object NameOf(LuaStack s, CType type, int field) =>
        type.Fields?.Count > field
            ? type.Fields[field].Name
            : throw new LuaArgumentException(2, $"{type.Name} doesn't take so many values");

    static CValue Part(LuaStack s, CValue value, object? key)
    {
        try
        {
            return value.Find(key);
        }
        catch (FormatException e)
        {
            throw new LuaArgumentException(0, e.Message) { Member = "ffi" };
        }
    }

    /// <summary>
    /// Numbers leave as plain Lua values, detached from the memory. Arrays and structures stay
    /// CValues that still refer to it.
    /// </summary>
    static int Push(LuaStack s, CValue value)
    {
        if (!value.Type.IsNumber) return s.Push(value);
        if (value.Type.IsFloat) return s.Push(value.Float);
        return value.Type.IsBool ? s.Push(value.Whole != 0) : s.Push(value.Whole);
    }

    /// <summary>
    /// Assigns the Lua value at a stack index: a number, a string (for char arrays), a table, or a C value of the same type.
    /// </summary>
    static void Assign(LuaStack s, CValue value, int i)
    {
        var L = s.State;
        var type = value.Type;
        // Copies the bytes, so later changes to one value don't show in the other.
        if (s.GetObject(i) is CValue other && other.Type.Name == type.Name) other.Bytes.CopyTo(value.Bytes);
        else if (type.IsNumber)
        {
            if (type.IsFloat) value.Float = s.Get<double>(i);
            else if (lua_type(L, i) == Native.Boolean) value.Whole = lua_toboolean(L, i);
            else value.Whole = s.Is<long>(i) ? s.Get<long>(i) : (long)s.Get<double>(i);
        }
        else if (lua_type(L, i) == Native.String && type.Item is { Size: 1 })
        {
            // Longer text is cut and gets no closing zero: "abc" in a char[2] leaves "ab". After
            // shorter text, the remaining bytes keep their values.
            var text = s.GetBytes(i);
            text[..Math.Min(text.Length, type.Size)].CopyTo(value.Bytes);
        }
        else if (lua_type(L, i) == Table) AssignAll(s, value, i);
        else throw Conversions.Wrong(s, i, type.Name);
    }

    /// <summary>Assigns from a Lua table: array elements from index 1, or struct fields by name.</summary>
    static void AssignAll(LuaStack s, CValue value, int i)
    {
        var L = s.State;
        RuntimeHelpers.EnsureSufficientExecutionStack();            // scripts can nest types to any depth
        s.Reserve(8);
        // Table items beyond the array's length are ignored. Raw access is used throughout, so no
        // metamethods of the table run.
        var count = value.Type.Item != null ? Math.Min(value.Type.Count, (int)lua_rawlen(L, i)) : value.Type.Fields!.Count;
        for (var n = 0; n < count; n++)
        {
            object key = n;
            if (value.Type.Fields is { } fields)
            {
                key = fields[n].Name;
                s.Push(fields[n].Name);
                lua_rawget(L, i);
            }
            else lua_rawgeti(L, i, n + 1);
            // Nil leaves an element as it was. The index is passed as an absolute one, because a
            // nested AssignAll pushes more values and would shift a negative one.
            if (!s.IsNil(-1)) Assign(s, Part(s, value, key), lua_gettop(L));
            // Pops the one value that this round pushed, so the stack doesn't grow with the number
            // of elements.
            lua_settop(L, -2);
        }
    }

    // ---- values

    static int Get(LuaStack s) => Push(s, Part(s, s.This<CValue>(), s.Get<object?>(2)));

    static int Set(LuaStack s)
    {
        Assign(s, Part(s, s.This<CValue>(), s.Get<object?>(2)), 3);
        return 0;
    }

    /// <summary>
    /// Structures have no Count of their own, so their length is 0.
    /// </summary>
    static int Count(LuaStack s) => s.Push(s.This<CValue>().Type.Count);

    static int SizeOf(LuaStack s)
    {
        if (s.GetObject(1) is CValue value) return s.Push(value.Type.Size);
        // Needed for open lengths: sizeof("int[?]", 3) gives 12. No memory is set aside for the
        // value.
        var count = s.Is<int>(2) ? s.Get<int>(2) : (int?)null;
        return s.Push(FindType(s, ref count).Size);
    }

    /// <summary>Implements ffi.string: reads up to the first zero byte, unless a length is given.</summary>
    static int ToText(LuaStack s)
    {
        var bytes = s.This<CValue>().Bytes;
        if (!s.IsNil(2)) bytes = Cut(s, bytes, 2);
        else if (bytes.IndexOf((byte)0) is >= 0 and var end) bytes = bytes[..end];
        s.PushBytes(bytes);
        return 1;
    }

    /// <summary>
    /// Accepts lengths from 0 up to the full size. The result is a view of the same memory, which
    /// is how FillBytes writes into the value.
    /// </summary>
    static Span<byte> Cut(LuaStack s, Span<byte> bytes, int i) =>
        s.Get<int>(i) is >= 0 and var length && length <= bytes.Length
            ? bytes[..length]
            : throw new LuaArgumentException(i, $"there are only {bytes.Length} bytes");

    static int Copy(LuaStack s)
    {
        var target = s.This<CValue>().Bytes;
        var other = s.GetObject(2) as CValue;
        if (other == null && lua_type(s.State, 2) != Native.String) throw Conversions.Wrong(s, 2, "string");
        var source = other != null ? other.Bytes : s.GetBytes(2).ToArray();
        if (!s.IsNil(3)) source = Cut(s, source, 3);
        // Checked before copying, so a refused call leaves the target untouched. Source and target
        // may overlap within one value, as Span.CopyTo allows for that.
        if (source.Length > target.Length) throw new LuaArgumentException(2, $"{source.Length} bytes don't fit into {target.Length}");
        source.CopyTo(target);
        return 0;
    }

    static int FillBytes(LuaStack s)
    {
        // The length is required, while a missing byte means zero.
        Cut(s, s.This<CValue>().Bytes, 2).Fill((byte)(s.IsNil(3) ? 0 : s.Get<int>(3)));
        return 0;
    }
}
