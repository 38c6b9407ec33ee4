/*
 * Gives scripts access to a dictionary through functions that take their arguments from the Lua
 * stack: the dictionary at 1, the key at 2 and a value at 3. Fill registers them on a class, and
 * they keep no state of their own. ClassTable looks for a member first, so indexing reaches
 * GetItem or SetItem only when no member has that name.
 */
namespace Engine.Lua.Containers;

/// <summary>
/// The script members of one dictionary type. A missing key gives nil, and assigning nil removes the key. Use TryGetValue for
/// keys that clash with a member's name.
/// </summary>
static unsafe class DictionaryMembers<TKey, TValue> where TKey : notnull
{
    public static void Fill(LuaClass c)
    {
        c.Property("Count", &Count, null);
        c.Method("Add", &Add);
        c.Method("Remove", &Remove);
        c.Method("Clear", &Clear);
        c.Method("ContainsKey", &ContainsKey);
        c.Method("TryGetValue", &TryGetValue);
        c.Item(&GetItem, &SetItem, typeof(TKey) == typeof(string) || typeof(TKey) == typeof(object));
        c.Operator("__len", &Count);
    }

    static int Count(LuaStack s) => s.Push(s.This<IDictionary<TKey, TValue>>().Count);

    /// <summary>
    /// Returning 0 results makes Lua read nil, both for a missing key and for one that Cuts turns
    /// down.
    /// </summary>
    static int GetItem(LuaStack s) =>
        s.Cuts<TKey>(2) && s.This<IDictionary<TKey, TValue>>().TryGetValue(s.Get<TKey>(2), out var value) ? s.Push(value) : 0;

    static int SetItem(LuaStack s)
    {
        if (s.IsNil(3)) s.This<IDictionary<TKey, TValue>>().Remove(s.Get<TKey>(2));
        else s.This<IDictionary<TKey, TValue>>()[s.Get<TKey>(2)] = s.Get<TValue>(3);
        return 0;
    }

    static int Add(LuaStack s)
    {
        // Throws if the key is already present, whereas SetItem overwrites the value.
        s.This<IDictionary<TKey, TValue>>().Add(s.Get<TKey>(2), s.Get<TValue>(3));
        return 0;
    }

    static int Remove(LuaStack s) => s.Push(s.This<IDictionary<TKey, TValue>>().Remove(s.Get<TKey>(2)));

    static int Clear(LuaStack s)
    {
        s.This<IDictionary<TKey, TValue>>().Clear();
        return 0;
    }

    static int ContainsKey(LuaStack s) => s.Push(s.This<IDictionary<TKey, TValue>>().ContainsKey(s.Get<TKey>(2)));

    static int TryGetValue(LuaStack s)
    {
        // On a miss the second result is the default of TValue: with int values, false and 0.
        s.Push(s.This<IDictionary<TKey, TValue>>().TryGetValue(s.Get<TKey>(2), out var value));
        s.Push(value);
        return 2;
    }
}
