using System.Reflection;

namespace Engine.Objects;

/// Component classes by name, for templates and scripts: "Camera" or "Engine.Drawing.Camera".
static class ComponentTypes
{
    static readonly Dictionary<string, Type> s_types = [];
    static readonly HashSet<Assembly> s_read = [];

    /// Null if no loaded assembly has such a class.
    public static Type? Find(string name)
    {
        if (s_types.TryGetValue(name, out var type)) return type;
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            if (s_read.Add(assembly) && RefersToEngine(assembly)) Read(assembly);
        return s_types.GetValueOrDefault(name);
    }

    public static Component Create(Type type) =>
        type.IsSubclassOf(typeof(Component)) && !type.IsAbstract
            ? (Component)Activator.CreateInstance(type, true)!
            : throw new ArgumentException($"{type.Name} isn't a component that can be made", nameof(type));

    static bool RefersToEngine(Assembly assembly)
    {
        var engine = typeof(Component).Assembly;
        return assembly == engine || assembly.GetReferencedAssemblies().Any(r => r.Name == engine.GetName().Name);
    }

    /// The first class of a name keeps the short name; the full one always works.
    static void Read(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type.IsAbstract || type.IsGenericTypeDefinition || !type.IsSubclassOf(typeof(Component))) continue;
            s_types.TryAdd(type.FullName!, type);
            s_types.TryAdd(type.Name, type);
        }
    }
}
