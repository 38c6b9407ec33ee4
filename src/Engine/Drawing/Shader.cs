using Engine.Objects;

namespace Engine.Drawing;

/// Programs for the GPU with the values that they read and the state that they need; ShaderText tells how they are written.
public sealed class Shader : Asset
{
    static readonly Dictionary<string, Shader> s_byName = [];

    readonly Dictionary<ValueId, ShaderValue> _properties;

    internal Shader(ShaderText text)
    {
        Name = text.Name;
        Queue = text.Queue;
        _properties = text.Properties;
        Passes = text.Passes.ConvertAll(pass => new ShaderPass(text, pass));
    }

    /// Reads a shader and makes it known by its name, in the place of an older one. The file is for messages.
    public static Shader Read(string text, string file)
    {
        var shader = new Shader(ShaderText.Parse(text, file));
        s_byName[shader.Name] = shader;
        return shader;
    }

    /// Null if no shader of this name was read.
    public static Shader? Find(string name)
    {
        if (s_byName.Count == 0) ReadOwn();
        return s_byName.GetValueOrDefault(name) is { IsDestroyed: false } shader ? shader : null;
    }

    internal static Shader Require(string name) => Find(name) ?? throw new InvalidOperationException($"There is no shader '{name}'");

    public int Queue { get; }

    /// What materials may set, with the values that count until they do.
    public IReadOnlyDictionary<ValueId, ShaderValue> Properties => _properties;

    internal List<ShaderPass> Passes { get; }

    protected override void Free()
    {
        foreach (var pass in Passes) pass.Free();
    }

    /// The engine's own, which lie in its assembly.
    static void ReadOwn()
    {
        var assembly = typeof(Shader).Assembly;
        foreach (var name in assembly.GetManifestResourceNames())
        {
            if (!name.EndsWith(".shader", StringComparison.Ordinal)) continue;
            Read(ReadResource(name), name);
        }
    }

    internal static string ReadResource(string name)
    {
        using var reader = new StreamReader(typeof(Shader).Assembly.GetManifestResourceStream(name)!);
        return reader.ReadToEnd();
    }
}
