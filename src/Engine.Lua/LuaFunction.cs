using System.Diagnostics;

namespace Engine.Lua;

/// <summary>A Lua function. A delegate made from it has it as its Target.</summary>
public sealed class LuaFunction : LuaReference
{
    internal LuaFunction(LuaEnv env, int number, nint address) : base(env, number, address) { }

    /// <summary>
    /// The Lua function behind a delegate, or null for a C# delegate. Check IsAlive before a call that must not be skipped.
    /// </summary>
    public static LuaFunction? Of(Delegate? callback) => callback?.Target as LuaFunction;

    /// <summary>
    /// Calls the function and returns all results. For frequent calls, get a delegate with As, which allocates no arrays.
    /// </summary>
    [StackTraceHidden]
    public object?[] Call(params ReadOnlySpan<object?> arguments)
    {
        if (!CanBeUsed()) return [];
        using var call = new LuaCall(this);
        call.Reserve(arguments.Length);
        foreach (var argument in arguments) call.Push(argument);
        return call.RunForAll();
    }

    /// <summary>Calls the function as a comparison for sorting, and returns the sign of its result.</summary>
    internal int Compare<T>(T a, T b)
    {
        if (!CanBeUsed()) return 0;
        using var call = new LuaCall(this);
        call.Push(a);
        call.Push(b);
        call.Run(1);
        return Math.Sign(call.Get<double>(1));
    }

    /// <summary>
    /// Wraps the function in a delegate. The type must be listed in a [LuaClasses], or occur in a listed class's members.
    /// </summary>
    public T As<T>() where T : Delegate => (T)Conversions.ToDelegate(this, typeof(T));
}
