using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Lua;

namespace Client.Common;

/// <summary>
/// Safe ways to invoke callbacks. CallAll invokes each delegate of a multicast callback; an exception is logged with the event's name
/// and doesn't stop the others or the caller.
/// </summary>
static class Callbacks
{
    public static void CallAll(this Callback? callbacks, [CallerArgumentExpression(nameof(callbacks))] string name = "")
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                callback();
            }
            catch (Exception error)
            {
                LogFailure(name, error);
            }
        }
    }

    public static void CallAll<T>(this Callback<T>? callbacks, T value, [CallerArgumentExpression(nameof(callbacks))] string name = "")
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                callback(value);
            }
            catch (Exception error)
            {
                LogFailure(name, error);
            }
        }
    }

    public static void CallAll<T, U>(this Callback<T, U>? callbacks, T first, U second, [CallerArgumentExpression(nameof(callbacks))] string name = "")
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                callback(first, second);
            }
            catch (Exception error)
            {
                LogFailure(name, error);
            }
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
