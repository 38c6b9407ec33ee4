using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Lua;

namespace Client.Common;

/// <summary>
/// Safe ways to invoke callbacks. CallAll invokes each delegate of a multicast callback; an exception is logged with the event's name
/// and doesn't stop the others or the caller. Use it where something must still happen after the call. For a single callback that is
/// called last, `?.Invoke` is enough, because the frame loop logs its exception too.
/// </summary>
static class Callbacks
{
    public static void CallAll(this Callback? callbacks, [CallerArgumentExpression(nameof(callbacks))] string name = "") =>
        CallEach(callbacks, 0, static (call, _) => call(), name);

    public static void CallAll<T>(this Callback<T>? callbacks, T value, [CallerArgumentExpression(nameof(callbacks))] string name = "") =>
        CallEach(callbacks, value, static (call, value) => call(value), name);

    public static void CallAll<T, U>(this Callback<T, U>? callbacks, T first, U second,
        [CallerArgumentExpression(nameof(callbacks))] string name = "") =>
        CallEach(callbacks, (first, second), static (call, both) => call(both.first, both.second), name);

    public static void CallAll(this Action? callbacks, [CallerArgumentExpression(nameof(callbacks))] string name = "") =>
        CallEach(callbacks, 0, static (call, _) => call(), name);

    public static void CallAll<T>(this Action<T>? callbacks, T value, [CallerArgumentExpression(nameof(callbacks))] string name = "") =>
        CallEach(callbacks, value, static (call, value) => call(value), name);

    public static void CallAll<T, U>(this Action<T, U>? callbacks, T first, U second,
        [CallerArgumentExpression(nameof(callbacks))] string name = "") =>
        CallEach(callbacks, (first, second), static (call, both) => call(both.first, both.second), name);

    /// <summary>For delegates of other types. With a static lambda as the caller, nothing is allocated.</summary>
    public static void CallEach<TCallback, TArguments>(
        this TCallback? callbacks, TArguments arguments, Action<TCallback, TArguments> caller,
        [CallerArgumentExpression(nameof(callbacks))] string name = "")
        where TCallback : Delegate
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                caller(callback, arguments);
            }
            catch (Exception error)
            {
                LogFailure(name, error);
            }
        }
    }

    /// <summary>Returns the hook's answer, or the given one if there is no hook or it fails.</summary>
    public static T AskOr<T>(this Func<T>? hook, T otherwise, [CallerArgumentExpression(nameof(hook))] string name = "") =>
        hook.AskOr(otherwise, 0, static (hook, _) => hook(), name);

    /// <summary>For hooks that take arguments. With a static lambda as the caller, nothing is allocated.</summary>
    public static T AskOr<THook, TArguments, T>(
        this THook? hook, T otherwise, TArguments arguments, Func<THook, TArguments, T> caller,
        [CallerArgumentExpression(nameof(hook))] string name = "")
        where THook : Delegate
    {
        try
        {
            return hook == null ? otherwise : caller(hook, arguments);
        }
        catch (Exception error)
        {
            LogFailure(name, error);
            return otherwise;
        }
    }

    /// <summary>
    /// False for null, and, with an error in the log, for a script's function whose environment has been closed. Pass the delegate that
    /// the script gave: a lambda around it always counts as alive.
    /// </summary>
    public static bool CanCall([NotNullWhen(true)] Delegate? callback)
    {
        if (LuaFunction.Of(callback) is not { IsAlive: false }) return callback != null;
        Log.Error("client", "func has been disposed");
        return false;
    }

    static void LogFailure(string name, Exception error) => Log.Error("client", $"A handler of {name} failed", error);
}
