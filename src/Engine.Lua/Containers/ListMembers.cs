/*
 * Serves lists and arrays with the same functions, which reach either kind through IList<T>. Fill
 * registers them on a class; Sort and Reverse, which that interface lacks, branch on the concrete
 * type. Pairs and Next walk by index and keep no enumerator, so a script may change the list
 * inside the loop.
 */
using Engine.Lua.Interop;

namespace Engine.Lua.Containers;

/// <summary>The script members of lists and arrays of T. Indexes start at 0, as in C#.</summary>
static unsafe class ListMembers<T>
{
    public static void Fill(LuaClass c)
    {
        c.Property("Count", &Count, null);
        c.Property("Length", &Count, null);
        c.Method("Add", &Add);
        c.Method("Insert", &Insert);
        c.Method("Remove", &Remove);
        c.Method("RemoveAt", &RemoveAt);
        c.Method("Clear", &Clear);
        c.Method("Contains", &Contains);
        c.Method("IndexOf", &IndexOf);
        c.Method("Sort", &Sort);
        c.Method("Reverse", &Reverse);
        c.Item(&GetItem, &SetItem, hasTextKeys: false);
        c.Operator("__len", &Count);
        c.Operator("__pairs", &Pairs);
    }

    static int Count(LuaStack s) => s.Push(s.This<IList<T>>().Count);

    /// <summary>
    /// An index outside the list throws, and the script gets an error, not nil.
    /// </summary>
    static int GetItem(LuaStack s) => s.Cuts<int>(2) ? s.Push(s.This<IList<T>>()[s.Get<int>(2)]) : 0;

    static int SetItem(LuaStack s)
    {
        // Replaces existing items only: with 3 items, index 3 throws and doesn't append.
        s.This<IList<T>>()[s.Get<int>(2)] = s.Get<T>(3);
        return 0;
    }

    static int Add(LuaStack s)
    {
        // An array has a fixed size, so this throws NotSupportedException for one, as do Insert,
        // Remove, RemoveAt and Clear.
        s.This<IList<T>>().Add(s.Get<T>(2));
        return 0;
    }

    static int Insert(LuaStack s)
    {
        s.This<IList<T>>().Insert(s.Get<int>(2), s.Get<T>(3));
        return 0;
    }

    static int Remove(LuaStack s) => s.Push(s.This<IList<T>>().Remove(s.Get<T>(2)));

    static int RemoveAt(LuaStack s)
    {
        s.This<IList<T>>().RemoveAt(s.Get<int>(2));
        return 0;
    }

    static int Clear(LuaStack s)
    {
        s.This<IList<T>>().Clear();
        return 0;
    }

    static int Contains(LuaStack s) => s.Push(s.This<IList<T>>().Contains(s.Get<T>(2)));

    static int IndexOf(LuaStack s) => s.Push(s.This<IList<T>>().IndexOf(s.Get<T>(2)));

    /// <summary>Sorts with an optional Lua comparison function that returns a negative number, 0 or a positive number.</summary>
    static int Sort(LuaStack s)
    {
        // With a script function, each comparison is a call into Lua. Without one, T needs an
        // order of its own, or sorting several items throws.
        var order = s.IsNil(2) ? Comparer<T>.Default : Comparer<T>.Create(new Comparison<T>(s.Get<LuaFunction>(2).Compare));
        if (s.This<IList<T>>() is T[] array) Array.Sort(array, order);
        else s.This<List<T>>().Sort(order);
        return 0;
    }

    static int Reverse(LuaStack s)
    {
        if (s.This<IList<T>>() is T[] array) Array.Reverse(array);
        else s.This<List<T>>().Reverse();
        return 0;
    }

    static int Pairs(LuaStack s)
    {
        Callbacks.PushFunction(s.State, &Next, "next");
        s.Push(s.This<IList<T>>());
        s.Push(-1);
        return 3;
    }

    static int Next(LuaStack s)
    {
        var list = s.This<IList<T>>();
        // The count is read anew at each step. With 2 items the key goes from -1 to 0, 1 and then
        // 2, which ends the loop. Removing the current item makes the loop skip the one after it.
        var i = s.Get<int>(2) + 1;
        if (i >= list.Count) return 0;
        s.Push(i);
        s.Push(list[i]);
        return 2;
    }
}
