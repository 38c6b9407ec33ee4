using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Engine.Objects;

/// <summary>
/// Calls component methods by name, with at most one argument. The names may come from downloaded animations, so only the public
/// methods of the engine's own classes can be called.
/// </summary>
static class NamedMethods
{
    const BindingFlags Public = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;

    /// <summary>A method that leads back to its own caller would overflow the stack without this.</summary>
    const int MostNested = 32;

    static readonly Dictionary<(Type, string, bool), Method?> s_methods = [];
    static int s_nested;            // the calls that haven't returned yet

    /// <summary>A method, prepared so that calling it allocates nothing. Parameter is null if it takes no argument.</summary>
    sealed record Method(MethodInvoker Invoker, Type? Parameter);

    /// <summary>Calls the method if it exists. A returned IEnumerator is started as a routine, and exceptions are logged.</summary>
    public static void Call(Component target, string name, object? argument)
    {
        if (Find(target.GetType(), name, argument != null) is not { } method) return;
        try
        {
            if (++s_nested > MostNested) throw new InvalidOperationException($"More than {MostNested} calls by name wait for one another");
            if (Invoke(target, method, argument) is IEnumerator steps && target is Behaviour owner)
                Routines.RoutineRunner.Start(owner, steps, name);
        }
        catch (Exception e)
        {
            target.LogFailure(name, e);
        }
        finally
        {
            s_nested--;
        }
    }

    /// <summary>Calls the method and returns its result. Throws if it doesn't exist.</summary>
    public static object? Invoke(Component target, string name, object? argument) =>
        Find(target.GetType(), name, argument != null) is { } method
            ? Invoke(target, method, argument)
            : throw new MissingMethodException(
                $"'{target.PathForLog}': {target.GetType().Name} has no method '{name}' with at most one argument");

    static object? Invoke(Component target, Method method, object? argument)
    {
        if (method.Parameter is not { } type) return method.Invoker.Invoke(target);
        if (argument is IConvertible && !type.IsInstanceOfType(argument))
            argument = Convert.ChangeType(argument, type, CultureInfo.InvariantCulture);
        return method.Invoker.Invoke(target, argument);
    }

    /// <summary>Finds and caches the method, preferring the overload whose parameter count matches the call.</summary>
    static Method? Find(Type type, string name, bool withArgument)
    {
        if (s_methods.TryGetValue((type, name, withArgument), out var known)) return known;
        MethodInfo? found = null;
        for (var at = type; at != null && found == null; at = at.BaseType)      // reflection doesn't list inherited private methods
        {
            foreach (var method in at.GetMethods(at.Assembly == typeof(Component).Assembly ? Public : Public | BindingFlags.NonPublic))
            {
                var count = method.GetParameters().Length;
                if (method.Name != name || count > 1) continue;
                if (found == null || count == 1 == withArgument) found = method;
            }
        }
        Method? prepared = null;
        if (found != null) prepared = new Method(MethodInvoker.Create(found), found.GetParameters().FirstOrDefault()?.ParameterType);
        s_methods[(type, name, withArgument)] = prepared;
        return prepared;
    }
}
