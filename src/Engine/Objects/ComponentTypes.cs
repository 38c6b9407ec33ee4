using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using Engine.Animating.Timelines;
using Engine.Graphs;
using Engine.Trees;

namespace Engine.Objects;

/// <summary>
/// Finds component classes, including abstract ones, by name for templates and scripts: "Camera" or "Engine.Drawing.Camera".
/// </summary>
public static class ComponentTypes
{
    static readonly Type[] s_families = [typeof(Component), typeof(Asset), typeof(TimelineTrack), typeof(NodeGraph), typeof(GraphNode),
        typeof(TreeTask)];
    static readonly Lazy<Dictionary<(Type Base, string Name), Type>> s_types = new(ReadAll);

    /// <summary>Null if the program has no such class.</summary>
    public static Type? Find(string name) => Find<Component>(name);

    /// <summary>Also finds the classes of assets, timeline tracks, graphs, nodes and tasks, for files that name theirs.</summary>
    internal static Type? Find<T>(string name) => s_types.Value.GetValueOrDefault((typeof(T), name));

    internal static Component Create(Type type) =>
        type.IsSubclassOf(typeof(Component)) && !type.IsAbstract
            ? (Component)Activator.CreateInstance(type, true)!
            : throw new ArgumentException($"{type.Name} isn't a component that can be made", nameof(type));

    /// <summary>
    /// Scans the engine and every assembly in the program's folder that references it. The loaded assemblies are not enough, because a
    /// scene may name a class whose assembly isn't loaded yet.
    /// </summary>
    static Dictionary<(Type Base, string Name), Type> ReadAll()
    {
        var types = new Dictionary<(Type Base, string Name), Type>();
        var engine = typeof(Component).Assembly;
        Read(engine, types);
        foreach (var file in Folders.FilesIn(AppContext.BaseDirectory, "*.dll").Order(StringComparer.Ordinal))
            if (RefersTo(file, engine.GetName().Name!) && TryLoad(file) is { } assembly) Read(assembly, types);
        return types;
    }

    /// <summary>Null for a file that isn't among this program's dependencies, such as one of another program in the same folder.</summary>
    static Assembly? TryLoad(string file)
    {
        try
        {
            return Assembly.Load(Path.GetFileNameWithoutExtension(file));
        }
        catch (FileNotFoundException)
        {
            return null;
        }
    }

    static bool RefersTo(string file, string assembly)
    {
        using var image = new PEReader(File.OpenRead(file));
        if (!image.HasMetadata) return false;
        var metadata = image.GetMetadataReader();
        return metadata.AssemblyReferences.Any(r => metadata.StringComparer.Equals(metadata.GetAssemblyReference(r).Name, assembly));
    }

    /// <summary>
    /// Registers an assembly's classes of all families. If short names clash, the first class wins; full names always work.
    /// </summary>
    static void Read(Assembly assembly, Dictionary<(Type Base, string Name), Type> types)
    {
        foreach (var type in assembly.GetTypes())
        {
            var family = Array.Find(s_families, type.IsSubclassOf);
            if (family is null || type.IsGenericTypeDefinition) continue;
            types.TryAdd((family, type.FullName!), type);
            types.TryAdd((family, type.Name), type);
        }
    }
}
