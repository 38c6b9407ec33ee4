/*
 * Pairs gives Lua's for loop a step function, a C# enumerator as the loop's state and a start
 * index, and Next advances that enumerator until it runs out.
 */
using System.Collections;
using Engine.Lua.Interop;

namespace Engine.Lua.Containers;

/// <summary>Implements `pairs` for C# collections: keys and values for dictionaries, otherwise 0-based indexes and values.</summary>
static unsafe class Enumeration
{
    public static int Pairs(LuaStack s)
    {
        Callbacks.PushFunction(s.State, &Next, "next");
        s.Push<object>(s.This<IEnumerable>() is IDictionary pairs ? pairs.GetEnumerator() : s.This<IEnumerable>().GetEnumerator());
        s.Push(-1);
        return 3;
    }

    static int Next(LuaStack s)
    {
        var items = s.This<IEnumerator>();
        // Without results the loop's key is nil, which ends it.
        if (!items.MoveNext()) return 0;
        if (items is IDictionaryEnumerator pairs)
        {
            s.Push(pairs.Key);
            s.Push(pairs.Value);
        }
        else
        {
            // Pairs starts the count at -1, so the first index is 0.
            s.Push(s.Get<int>(2) + 1);
            s.Push(items.Current);
        }
        return 2;
    }
}
