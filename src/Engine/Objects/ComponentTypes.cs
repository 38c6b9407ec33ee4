using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;

namespace Engine.Objects;

/// <summary>Finds component classes, including abstract ones, by name for templates and scripts: "Camera" or "Engine.Drawing.Camera".</summary>
public static class ComponentTypes
{
    static readonly Lazy<Dictionary<string, Type>> s_types = new(ReadAll);

    /// <summary>Null if the program has no such class.</summary>
    public static Type? Find(string name) => s_types.Value.GetValueOrDefault(name);

    internal static Component Create(Type type) =>
        type.IsSubclassOf(typeof(Component)) && !type.IsAbstract
            ? (Component)Activator.CreateInstance(type, true)!
            : throw new ArgumentException($"{type.Name} isn't a component that can be made", nameof(type));

    /// <summary>
    /// Scans the engine and every assembly in the program's folder that references it. The loaded assemblies are not enough, because a scene
    /// may name a class whose assembly isn't loaded yet.
    /// </summary>
    static Dictionary<string, Type> ReadAll()
    {
        var types = new Dictionary<string, Type>();
        var engine = typeof(Component).Assembly;
        Read(engine, types);
        foreach (var file in Directory.EnumerateFiles(AppContext.BaseDirectory, "*.dll").Order(StringComparer.Ordinal))
            if (RefersTo(file, engine.GetName().Name!)) Read(Assembly.Load(Path.GetFileNameWithoutExtension(file)), types);
        return types;
    }

    static bool RefersTo(string file, string assembly)
    {
        using var image = new PEReader(File.OpenRead(file));
        if (!image.HasMetadata) return false;
        var metadata = image.GetMetadataReader();
        return metadata.AssemblyReferences.Any(r => metadata.StringComparer.Equals(metadata.GetAssemblyReference(r).Name, assembly));
    }

    /// <summary>Registers an assembly's components. If short names clash, the first class wins; full names always work.</summary>
    static void Read(Assembly assembly, Dictionary<string, Type> types)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type.IsGenericTypeDefinition || !type.IsSubclassOf(typeof(Component))) continue;
            types.TryAdd(type.FullName!, type);
            types.TryAdd(type.Name, type);
        }
    }
}
