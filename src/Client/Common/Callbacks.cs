using System.Runtime.CompilerServices;
using Engine;

namespace Client.Common;

/// <summary>
/// Invokes each delegate of a multicast callback. An exception is logged with the event's name and doesn't stop the others or the caller.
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

    static void LogFailure(string name, Exception error) => Log.Error("client", $"A handler of {name} failed", error);
}
