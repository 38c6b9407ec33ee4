using System.Collections;
using System.Runtime.CompilerServices;
using Engine.Lua.Containers;
using Engine.Lua.Interop;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua;

/// <summary>The classes of one environment: the class tables that scripts find by name, and the metatables of their objects.</summary>
public sealed unsafe class ClassTable
{
    const int LongestShared = 40;                   // bytes; Lua interns strings up to this length

    readonly LuaEnv _env;
    readonly List<LuaClass> _all = [];
    readonly Dictionary<Type, LuaClass> _byType = [];
    readonly Dictionary<nint, LuaClass> _byTable = [];
    readonly int _names, _staticMetatable;
    LuaClass?[] _structs = new LuaClass?[64];

    internal ClassTable(LuaEnv env, nint L)
    {
        _env = env;
        lua_createtable(L, 0, 0);
        _names = luaL_ref(L, Registry);
        lua_createtable(L, 0, 5);
        SetFunction(L, "__index", &GetStatic);
        SetFunction(L, "__newindex", &SetStatic);
        SetFunction(L, "__call", &New);
        SetFunction(L, "__tostring", &StaticToText);
        Protect(L);
        _staticMetatable = luaL_ref(L, Registry);
        Add(typeof(object), null, null);            // class 0 has no members and is used for unlisted types
    }

    internal LuaClass this[int id] => _all[id];

    /// <summary>
    /// Registers a class under the dotted path that scripts use. With a null path, scripts can't name the class, but see its
    /// members on objects of derived classes.
    /// </summary>
    public LuaClass Add(Type type, string? path, delegate*<LuaClass, void> fill)
    {
        if (path == null && _byType.TryGetValue(type, out var known) && known.Type == type) return known;
        var added = new LuaClass(this, type, path ?? type.Name, _all.Count, fill);
        _all.Add(added);
        _byType[type] = added;
        if (path != null) Publish(added, path);
        return added;
    }

    /// <summary>Lets a struct be stored inline in Lua userdata without boxing, if it contains no references.</summary>
    public void AddStruct<T>(LuaClass added) where T : struct
    {
        if (RuntimeHelpers.IsReferenceOrContainsReferences<T>()) return;
        var number = ValueType<T>.Number;
        if (number >= _structs.Length) Array.Resize(ref _structs, number * 2);
        _structs[number] = added;
        added.Box = &Box<T>;
        added.PushBoxed = &PushBoxed<T>;
    }

    /// <summary>Lets the values of a [DistinctInLua] enum be objects, which the class table holds by name.</summary>
    public void AddDistinct<T>(LuaClass added) where T : struct, Enum
    {
        AddStruct<T>(added);
        var s = new LuaStack(_env.Running);
        lua_createtable(s.State, 0, 0);
        added.Values = luaL_ref(s.State, Registry);
        lua_rawgeti(s.State, Registry, added.Table);
        foreach (var name in Enum.GetNames<T>())
        {
            s.PushText(name);
            s.Push(Enum.Parse<T>(name));
            lua_rawset(s.State, -3);
        }
        lua_settop(s.State, -2);
    }

    /// <summary>Registers a delegate type. The call wrapper gets the delegate and then its arguments.</summary>
    public void AddDelegate<T>(Func<LuaFunction, T> fromLua, delegate*<LuaStack, int> call) where T : Delegate
    {
        Conversions.Delegates[typeof(T)] = fromLua;
        Add(typeof(T), null, null).Operator("__call", call);
    }

    /// <summary>Registers lists, arrays and enumerables of T. Scripts may pass a table wherever C# expects one of them.</summary>
    public void AddList<T>()
    {
        Add(typeof(List<T>), null, &ListMembers<T>.Fill);
        Add(typeof(T[]), null, &ListMembers<T>.Fill);
        Add(typeof(IEnumerable<T>), null, null);
        Conversions.Collections[typeof(T[])] = static table => table.ToList<T>().ToArray();
        foreach (var type in (Type[])[typeof(List<T>), typeof(IList<T>), typeof(ICollection<T>), typeof(IEnumerable<T>),
            typeof(IReadOnlyList<T>), typeof(IReadOnlyCollection<T>)])
            Conversions.Collections[type] = static table => table.ToList<T>();
    }

    public void AddDictionary<TKey, TValue>() where TKey : notnull
    {
        Add(typeof(Dictionary<TKey, TValue>), null, &DictionaryMembers<TKey, TValue>.Fill);
        foreach (var type in (Type[])[typeof(Dictionary<TKey, TValue>), typeof(IDictionary<TKey, TValue>),
            typeof(IReadOnlyDictionary<TKey, TValue>)])
            Conversions.Collections[type] = static table => new Dictionary<TKey, TValue>(table.ToPairs<TKey, TValue>());
    }

    static object Box<T>(void* value) where T : struct => Unsafe.ReadUnaligned<T>(value);

    static void PushBoxed<T>(LuaStack s, object value) where T : struct => s.Push((T)value);

    internal LuaClass? OfStruct(int number) => number < _structs.Length ? _structs[number] : null;

    /// <summary>The class for a runtime type: its nearest registered class, else a registered interface, else class 0.</summary>
    internal LuaClass Of(Type type)
    {
        if (_byType.TryGetValue(type, out var found)) return found;
        found = FindParent(type)
            ?? type.GetInterfaces().Select(i => _byType.GetValueOrDefault(i)).FirstOrDefault(c => c != null) ?? _all[0];
        _byType[type] = found;
        return found;
    }

    internal LuaClass? FindParent(Type type)
    {
        for (var at = type.BaseType; at != null && at != typeof(object); at = at.BaseType)
            if (_byType.TryGetValue(at, out var found)) return found;
        return null;
    }

    // ---- classes as Lua values

    void Publish(LuaClass added, string path)
    {
        using var call = new LuaCall(_env, _env.Cage.Publish);
        call.Push(path);
        var L = _env.Running;
        lua_createtable(L, 0, 0);
        _byTable[lua_topointer(L, -1)] = added;
        if (added.Type.IsEnum)
        {
            var names = Enum.GetNames(added.Type);
            var values = Enum.GetValuesAsUnderlyingType(added.Type);
            for (var i = 0; i < names.Length; i++)
            {
                new LuaStack(L).PushText(names[i]);
                Conversions.Push(new LuaStack(L), values.GetValue(i));
                lua_rawset(L, -3);
            }
        }
        lua_rawgeti(L, Registry, _staticMetatable);
        lua_setmetatable(L, -2);
        lua_pushvalue(L, -1);
        added.Table = luaL_ref(L, Registry);
        call.Run(0);
    }

    internal LuaClass? OfTable(LuaStack s, int i) => _byTable.GetValueOrDefault(lua_topointer(s.State, i));

    internal bool TryPushTable(nint L, Type type)
    {
        if (!_byType.TryGetValue(type, out var found) || found.Type != type || found.Table == 0) return false;
        lua_rawgeti(L, Registry, found.Table);
        return true;
    }

    /// <summary>The registry reference of the metatable that all objects of the class share. It is created on first use.</summary>
    internal int GetMetatable(nint L, LuaClass owner)
    {
        if (owner.Metatable == 0) owner.Metatable = MakeMetatable(L, owner);
        return owner.Metatable;
    }

    static int MakeMetatable(nint L, LuaClass owner)
    {
        var operators = new Dictionary<string, LuaMember>();
        owner.CollectOperators(operators);
        lua_createtable(L, 0, 6 + operators.Count);
        SetFunction(L, "__index", &Get);
        SetFunction(L, "__newindex", &Set);
        SetFunction(L, "__tostring", &ToText);
        if (owner.Box == null) SetFunction(L, "__gc", &Collect);
        if (owner.Type.IsAssignableTo(typeof(IEnumerable)) && !operators.ContainsKey("__pairs"))
            SetFunction(L, "__pairs", &Enumeration.Pairs);
        foreach (var (name, member) in operators) SetFunction(L, name, member.Call, member.Name);
        Protect(L);
        return luaL_ref(L, Registry);
    }

    static void SetFunction(nint L, string name, delegate*<LuaStack, int> function, string? shownName = null)
    {
        new LuaStack(L).PushText(name);
        Callbacks.PushFunction(L, function, shownName ?? name);
        lua_rawset(L, -3);
    }

    /// <summary>Hides a metatable from scripts. Otherwise they could call __gc and free an object that is still in use.</summary>
    static void Protect(nint L)
    {
        new LuaStack(L).PushText("__metatable");
        lua_pushboolean(L, 0);
        lua_rawset(L, -3);
    }

    // ---- metamethods

    /// <summary>The __index metamethod: obj.key</summary>
    static int Get(LuaStack s)
    {
        var owner = GetOwner(s);
        if (Find(s, owner, owner.Members, isStatic: false) is { } member)
        {
            if (member.Function == 0) return member.Get(s);
            lua_rawgeti(s.State, Registry, member.Function);
        }
        else if (owner.Indexer is { } indexer) return indexer.Get(s);
        else lua_pushnil(s.State);
        return 1;
    }

    /// <summary>The __newindex metamethod: obj.key = value</summary>
    static int Set(LuaStack s)
    {
        var owner = GetOwner(s);
        return Assign(s, owner, Find(s, owner, owner.Members, isStatic: false) ?? owner.Indexer);
    }

    static LuaClass GetOwner(LuaStack s)
    {
        var handle = (Handle*)lua_touserdata(s.State, 1);
        return handle != null ? s.Env.Classes[handle->Class] : throw Conversions.Wrong(s, 1, "object");
    }

    /// <summary>The __index metamethod of a class table. It caches methods in the table on first use.</summary>
    static int GetStatic(LuaStack s)
    {
        var L = s.State;
        var owner = GetClass(s);
        if (Find(s, owner, owner.Statics, isStatic: true) is not { } member) lua_pushnil(L);
        else if (member.Function == 0) return member.Get(s);
        else
        {
            lua_pushvalue(L, 2);
            lua_rawgeti(L, Registry, member.Function);
            lua_rawset(L, 1);
            lua_rawgeti(L, Registry, member.Function);
        }
        return 1;
    }

    static int SetStatic(LuaStack s)
    {
        var owner = GetClass(s);
        return Assign(s, owner, Find(s, owner, owner.Statics, isStatic: true));
    }

    static LuaClass GetClass(LuaStack s) => s.Env.Classes.OfTable(s, 1) ?? throw Conversions.Wrong(s, 1, "class");

    static int Assign(LuaStack s, LuaClass owner, LuaMember? member)
    {
        if (member == null) throw new LuaArgumentException(0, "there is no such member") { Member = $"{owner.Name}.{s.Get<object>(2)}" };
        if (member.Set == null) throw new LuaArgumentException(0, "it can't be set") { Member = member.Name };
        try
        {
            return member.Set(s);
        }
        catch (LuaArgumentException e)
        {
            throw new LuaArgumentException(0, e.Message) { Member = e.Member ?? member.Name };     // an argument index would confuse here
        }
    }

    static int New(LuaStack s)
    {
        var owner = GetClass(s);
        var constructor = owner.Constructor ?? throw new LuaArgumentException(0, "scripts can't make one") { Member = owner.Name };
        lua_rotate(s.State, 1, -1);                             // the class itself isn't an argument
        lua_settop(s.State, -2);
        try
        {
            return constructor.Call(s);
        }
        catch (Exception e) when ((e as LuaArgumentException ?? Conversions.FindMissing(s, e, constructor.Needs)) is { } wrong)
        {
            wrong.Member ??= owner.Name;
            throw wrong;
        }
    }

    static LuaMember? Find(LuaStack s, LuaClass owner, MemberTable members, bool isStatic)
    {
        if (lua_type(s.State, 2) != Native.String) return null;
        return members.Known.TryGetValue((nint)lua_tolstring(s.State, 2, null), out var member)
            ? member
            : FindByText(s, owner, members, isStatic);
    }

    static LuaMember? FindByText(LuaStack s, LuaClass owner, MemberTable members, bool isStatic)
    {
        var L = s.State;
        if (owner.Find(s.GetText(2)!, isStatic) is not { } member) return null;
        if (member.Call != null && member.Function == 0)
        {
            Callbacks.PushFunction(L, member.Call, member.Name, member.Needs);
            member.Function = luaL_ref(L, Registry);
        }
        if (lua_rawlen(L, 2) > LongestShared) return member;
        // Keep the name string alive: the cache is keyed by its address, which Lua could otherwise reuse.
        lua_rawgeti(L, Registry, s.Env.Classes._names);
        lua_pushvalue(L, 2);
        lua_pushboolean(L, 1);
        lua_rawset(L, -3);
        lua_settop(L, -2);
        members.Known[(nint)lua_tolstring(L, 2, null)] = member;
        return member;
    }

    internal static int ToText(LuaStack s) => s.Push(s.Get<object>(1).ToString() ?? "");

    static int StaticToText(LuaStack s) => s.Push(GetClass(s).Name);

    /// <summary>The __gc metamethod: frees the object's slot.</summary>
    static int Collect(LuaStack s)
    {
        var handle = (Handle*)lua_touserdata(s.State, 1);
        if (handle == null || handle->Slot <= 0) return 0;
        s.Env.Objects.Remove(handle->Slot);
        handle->Slot = 0;                                       // a script's finaliser can still reach this userdata
        return 0;
    }

    /// <summary>Whether scripts see an instance member of this name on objects of this type.</summary>
    public bool Lists(Type type, string member) => Of(type).Find(member, isStatic: false) != null;
}
