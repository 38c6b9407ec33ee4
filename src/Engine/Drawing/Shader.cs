using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Drawing.Shaders;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>GPU programs with their properties and render state. ShaderText describes the file format.</summary>
public sealed partial class Shader : Asset
{
    static readonly Dictionary<string, Shader> s_byName = [];
    static bool s_hasOwn;

    readonly Dictionary<ValueId, ShaderValue> _properties;
    Shader? _replaced;              // the shader that had this name before

    internal Shader(ShaderText text)
    {
        Name = text.Name;
        Queue = text.Queue;
        _properties = text.Properties;
        Passes = text.Passes.ConvertAll(pass => new ShaderPass(text, pass));
    }

    /// <summary>
    /// Parses a shader and registers it under its name, replacing an older one. The file name is used in messages. A text that can't be
    /// parsed logs an error and gives a magenta shader of that name, or of the file's if it states none.
    /// </summary>
    public static Shader Read(string text, string file)
    {
        ShaderText parsed;
        try
        {
            parsed = ShaderText.Parse(text, file);
        }
        catch (FormatException e)
        {
            Log.Error("drawing", $"This shader can't be read, so its objects are magenta: {e.Message}");
            parsed = ShaderText.Parse(ReadResource("Broken.shader"), file);
            parsed.Name = NameLine().Match(text) is { Success: true } line ? line.Groups[1].Value : file;
        }
        if (!s_hasOwn) ReadOwn();
        var shader = new Shader(parsed) { _replaced = Known(parsed.Name) };
        s_byName[shader.Name] = shader;
        return shader;
    }

    /// <summary>Looks among the built-in shaders and the resources; null if no shader has this name.</summary>
    public static Shader? Find(string name)
    {
        if (!s_hasOwn) ReadOwn();
        if (Known(name) is { } shader) return shader;
        Resources.LoadAll<Shader>("");
        return Known(name);
    }

    /// <summary>The newest shader of this name that hasn't been destroyed.</summary>
    internal static Shader? Known(string name) => s_byName.GetValueOrDefault(name);

    private protected override void Release()
    {
        base.Release();
        // The one that had the name before gets it back.
        var newer = s_byName.GetValueOrDefault(Name);
        if (newer != this)
        {
            while (newer is not null && newer._replaced != this) newer = newer._replaced;
            newer?._replaced = _replaced;
        }
        else if (_replaced is null) s_byName.Remove(Name);
        else s_byName[Name] = _replaced;
    }

    [GeneratedRegex(@"^[ \t]*shader[ \t]+(?!//)(\S.*?)[ \t]*(//.*)?\r?$", RegexOptions.Multiline)]
    private static partial Regex NameLine();

    internal static Shader Require(string name) => Find(name) ?? throw new InvalidOperationException($"There is no shader '{name}'");

    public int Queue { get; }

    /// <summary>The properties that materials may set, with their defaults.</summary>
    public IReadOnlyDictionary<ValueId, ShaderValue> Properties => _properties;

    internal List<ShaderPass> Passes { get; }

    /// <summary>Compiles now the variants that a new material with these keywords would compile at its first drawing.</summary>
    public void Warm(params ReadOnlySpan<string> keywords)
    {
        var material = new Material(this);
        foreach (var keyword in keywords) material.Values.SetKeyword(keyword, true);
        foreach (var pass in Passes) pass.For(material, null, skinned: false, hasMainTexture: false);
        material.DestroyNow();
    }

    protected override void Free()
    {
        foreach (var pass in Passes) pass.Free();
    }

    /// <summary>Loads the built-in shaders, which are embedded in the assembly.</summary>
    static void ReadOwn()
    {
        s_hasOwn = true;
        var assembly = typeof(Shader).Assembly;
        foreach (var name in assembly.GetManifestResourceNames())
        {
            if (!name.EndsWith(".shader", StringComparison.Ordinal)) continue;
            Read(ReadResource(name), name);
        }
    }

    internal static string ReadResource(string name)
    {
        using var reader = new StreamReader(typeof(Shader).Assembly.GetManifestResourceStream(name)
            ?? throw new FormatException($"the engine has no file '{name}'"));
        return reader.ReadToEnd();
    }
}
