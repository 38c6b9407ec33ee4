using System.Collections;
using System.Reflection;
using Engine.Objects;

namespace Game.Tests;

/// <summary>Finds destroyed objects that static fields still hold, themselves or through plain objects and collections.</summary>
sealed class HeldByStatics
{
    const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic;

    readonly HashSet<object> _seen = new(ReferenceEqualityComparer.Instance);
    readonly List<string> _dead = [];
    readonly Assembly[] _assemblies;

    HeldByStatics(Assembly[] assemblies) => _assemblies = assemblies;

    /// <summary>The paths to the destroyed objects, such as "Map.s_pool.m_root".</summary>
    public static List<string> Dead(params Assembly[] assemblies)
    {
        var search = new HeldByStatics(assemblies);
        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()).Where(type => !type.ContainsGenericParameters))
            foreach (var field in FieldsOf(type, BindingFlags.Static))
                if (!field.IsLiteral && !field.FieldType.IsFunctionPointer) search.Visit(field.GetValue(null), $"{type.Name}.{field.Name}");
        return search._dead;
    }

    static IEnumerable<FieldInfo> FieldsOf(Type? type, BindingFlags kind)
    {
        for (; type != null; type = type.BaseType)
            foreach (var field in type.GetFields(Declared | kind))
                if (!field.FieldType.IsPointer && !field.FieldType.IsPrimitive) yield return field;
    }

    void Visit(object? item, string path)
    {
        if (item is null or string or Delegate or Type || !item.GetType().IsValueType && !_seen.Add(item)) return;
        if (item is EngineObject found)
        {
            if (!found.IsAlive()) _dead.Add($"{path}: {found.GetType().Name}");
        }
        else if (item is Array array)
        {
            if (!array.GetType().GetElementType()!.IsPrimitive)
                foreach (var element in array) Visit(element, path + "[]");
        }
        else if (item is IDictionary or ICollection || _assemblies.Contains(item.GetType().Assembly) || item.GetType().IsValueType
            || item.GetType().Namespace?.StartsWith("System.Collections", StringComparison.Ordinal) == true)
        {
            foreach (var field in FieldsOf(item.GetType(), BindingFlags.Instance)) Visit(field.GetValue(item), $"{path}.{field.Name}");
        }
    }
}
