using static Engine.Lua.Interop.Native;

namespace Engine.Lua.Interop;

/// <summary>The C# objects that one environment's scripts reference. Each object's Lua userdata stores its slot number.</summary>
sealed unsafe class ObjectTable
{
    readonly Dictionary<object, int> _slots = new(ReferenceEqualityComparer.Instance);
    readonly Stack<int> _free = new();
    readonly int _values;                           // registry reference of a weak table from slot to userdata
    object?[] _items = new object?[64];
    int _end = 1;                                   // slot 0 stays empty and marks collected objects

    public ObjectTable(nint L)
    {
        lua_createtable(L, 0, 0);
        lua_createtable(L, 0, 1);
        new LuaStack(L).PushText("__mode");
        new LuaStack(L).PushText("v");
        lua_rawset(L, -3);
        lua_setmetatable(L, -2);
        _values = luaL_ref(L, Registry);
    }

    public int Count => _end - 1 - _free.Count;

    public object? this[int slot] => _items[slot];

    /// <summary>Pushes the object's existing userdata. Returns false if it has none.</summary>
    public bool TryPush(nint L, object item)
    {
        if (!_slots.TryGetValue(item, out var slot)) return false;
        lua_rawgeti(L, Registry, _values);
        var found = lua_rawgeti(L, -1, slot) == UserData;
        if (found) lua_copy(L, -1, -2);
        lua_settop(L, found ? -2 : -3);             // it may be collected already, with its __gc still pending
        return found;
    }

    public void PushNew(LuaStack s, object item)
    {
        var L = s.State;
        var owner = s.Env.Classes.Of(item.GetType());
        if (owner.PushBoxed != null)
        {
            owner.PushBoxed(s, item);
            return;
        }
        var metatable = s.Env.Classes.GetMetatable(L, owner);
        var handle = (Handle*)lua_newuserdatauv(L, (nuint)sizeof(Handle), 0);
        if (TryPush(L, item))                       // a finaliser run by that allocation may have pushed it
        {
            lua_copy(L, -1, -2);
            lua_settop(L, -2);
            return;
        }
        var slot = Add(item);
        *handle = new Handle { Class = owner.Id, Slot = slot };
        lua_rawgeti(L, Registry, metatable);
        lua_setmetatable(L, -2);
        lua_rawgeti(L, Registry, _values);
        lua_pushvalue(L, -2);
        lua_rawseti(L, -2, slot);
        lua_settop(L, -2);
    }

    int Add(object item)
    {
        if (!_free.TryPop(out var slot)) slot = _end++;
        if (slot == _items.Length) Array.Resize(ref _items, slot * 2);
        _items[slot] = item;
        _slots[item] = slot;
        return slot;
    }

    /// <summary>Frees a slot. If the object has been pushed again since and has a newer slot, that one is kept.</summary>
    public void Remove(int slot)
    {
        if (_items[slot] is not { } item) return;
        _items[slot] = null;
        _free.Push(slot);
        if (_slots.TryGetValue(item, out var newest) && newest == slot) _slots.Remove(item);
    }
}
