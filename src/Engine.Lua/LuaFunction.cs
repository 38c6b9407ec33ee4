using System.Diagnostics;

namespace Engine.Lua;

/// <summary>A script's function. Delegates made from it have it as their target.</summary>
public sealed class LuaFunction : LuaReference
{
    internal LuaFunction(LuaEnv env, int number, nint address) : base(env, number, address) { }

    /// <summary>The script function behind a delegate; null if it is C#'s own. Ask its IsAlive before a call that matters.</summary>
    public static LuaFunction? Of(Delegate? callback) => callback?.Target as LuaFunction;

    /// <summary>All results. For calls that are made often, take a delegate by As, which needs no arrays.</summary>
    [StackTraceHidden]
    public object?[] Call(params ReadOnlySpan<object?> arguments)
    {
        if (!CanBeUsed()) return [];
        using var call = new LuaCall(this);
        call.Reserve(arguments.Length);
        foreach (var argument in arguments) call.Push(argument);
        return call.RunForAll();
    }

    /// <summary>For sorting: below 0, 0 or above 0, as the function says.</summary>
    internal int Compare<T>(T a, T b)
    {
        if (!CanBeUsed()) return 0;
        using var call = new LuaCall(this);
        call.Push(a);
        call.Push(b);
        call.Run(1);
        return Math.Sign(call.Get<double>(1));
    }

    /// <summary>As a delegate of a type that is listed in a [LuaClasses] or occurs in the members of a listed class.</summary>
    public T As<T>() where T : Delegate => (T)Conversions.ToDelegate(this, typeof(T));
}
