using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;

namespace Testing;

/// <summary>
/// Remembers every static field of some assemblies, and the collections and objects behind those fields, so that all can be put back.
/// Objects keep their identity: a list that was empty is emptied, not replaced.
/// </summary>
sealed class StaticSnapshot
{
    const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic;

    readonly Assembly[] _assemblies;
    readonly HashSet<object> _seen = new(ReferenceEqualityComparer.Instance);
    readonly List<(FieldInfo Field, object? Owner, object? Value)> _fields = [];
    readonly List<(Array Live, Array Copy)> _arrays = [];

    public StaticSnapshot(params Assembly[] assemblies)
    {
        _assemblies = assemblies;
        // A generic class has statics for each of its type arguments. Those of singletons are found as base classes.
        var types = assemblies.SelectMany(a => a.GetTypes())
            .Where(t => !t.ContainsGenericParameters && !t.IsEnum && !t.Name.StartsWith('<'))
            .SelectMany(WithBases).Where(IsOurs).Distinct();
        var fields = types.SelectMany(t => t.GetFields(Declared | BindingFlags.Static))
            .Where(f => !f.IsLiteral && !f.IsDefined(typeof(ThreadStaticAttribute)) && !f.FieldType.IsFunctionPointer).ToList();

        // One class's static constructor may change the fields of another, so all run before anything is remembered.
        foreach (var field in fields) RuntimeHelpers.RunClassConstructor(field.DeclaringType!.TypeHandle);
        foreach (var field in fields)
        {
            var value = field.GetValue(null);
            if (!field.IsInitOnly) _fields.Add((field, null, value));
            Remember(value);
        }
    }

    public void Restore()
    {
        foreach (var (field, owner, value) in _fields) field.SetValue(owner, value);
        foreach (var (live, copy) in _arrays) Array.Copy(copy, live, copy.Length);
    }

    void Remember(object? item)
    {
        if (item is null or Delegate) return;
        var type = item.GetType();
        if (type.IsPrimitive || (!type.IsValueType && !_seen.Add(item))) return;
        if (item is Array array)
        {
            _arrays.Add((array, (Array)array.Clone()));
            if (type.GetElementType()!.IsPrimitive) return;
            foreach (var element in array) Remember(element);
        }
        else if (type.IsValueType || IsOurs(type) || item is StringBuilder
            || type.Namespace?.StartsWith("System.Collections", StringComparison.Ordinal) == true)
        {
            foreach (var field in WithBases(type).SelectMany(t => t.GetFields(Declared | BindingFlags.Instance)))
            {
                if (field.FieldType.IsPointer) continue;
                var value = field.GetValue(item);
                // A struct is restored with its holder.
                if (!type.IsValueType && !field.IsInitOnly) _fields.Add((field, item, value));
                Remember(value);
            }
        }
    }

    bool IsOurs(Type type) => _assemblies.Contains(type.Assembly);

    static IEnumerable<Type> WithBases(Type type)
    {
        for (var at = type; at != null; at = at.BaseType) yield return at;
    }
}
