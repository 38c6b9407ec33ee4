using System.Text.Json;
using Engine.Animating;
using Engine.Animating.Timelines;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Engine.Objects;
using Engine.Settings;

namespace Engine.Content;

/// <summary>A setting that names a sprite of an atlas.</summary>
sealed record AtlasUse(string Place, string Atlas, string Sprite);

/// <summary>
/// Finds the mistakes in a bundle's templates, and the references that lead nowhere or in a circle, before the bundle is published.
/// It makes no objects, so any thread may run it, also beside a running engine. References into other bundles
/// can only be checked when they are loaded, and those to the sprites of atlases by somebody who knows the atlases.
/// </summary>
sealed class BundleCheck(AssetFolder bundle, AssetFolder builtIn) : IReferenceCheck
{
    readonly List<string> _mistakes = [];
    readonly List<(AssetFile From, AssetFile To)> _references = [];
    readonly List<AtlasUse> _atlasUses = [];

    // Of the template that is being checked: the paths of its objects, and the prefixes below which another template brings more.
    readonly HashSet<string> _paths = [];
    readonly List<string> _inherited = [];
    AssetFile _file = null!;

    /// <summary>Where the setting that is being checked stands: its file, and in a template the object and the property.</summary>
    string _place = "";

    /// <summary>The sprites of atlases that the bundle's files name, once FindMistakes has run.</summary>
    public IReadOnlyList<AtlasUse> AtlasUses => _atlasUses;

    /// <summary>Each line names the file, and in a template the object and the property.</summary>
    public List<string> FindMistakes()
    {
        foreach (var file in bundle.Files.Where(f => f.Kind.HasReferences))
        {
            _file = file;
            _place = file.Name;
            try
            {
                using var json = DataFile.Parse(file.ReadBytes());
                if (json.RootElement.ValueKind != JsonValueKind.Object) throw new JsonException("An object is needed, { }");
                CheckFile(file.Kind.Type, json.RootElement);
            }
            catch (Exception e) when (e is JsonException or FormatException or InvalidOperationException)
            {
                _mistakes.Add($"{file.Name}: {e.Message}");
            }
        }
        CheckChains();
        return _mistakes;
    }

    /// <summary>Reports the first chain of references that AssetFile.Load would refuse.</summary>
    void CheckChains()
    {
        var targets = _references.ToLookup(reference => reference.From, reference => reference.To);
        Dictionary<AssetFile, int> lengths = [];
        List<AssetFile> chain = [];
        try
        {
            foreach (var file in bundle.Files) LengthFrom(file);
        }
        catch (FormatException e)
        {
            _mistakes.Add($"{string.Join(" -> ", chain.Select(file => file.Name))}: {e.Message}");
        }

        int LengthFrom(AssetFile file)
        {
            chain.Add(file);
            if (chain.IndexOf(file) < chain.Count - 1) throw new FormatException($"'{file.Name}' contains itself");
            if (chain.Count - 1 + lengths.GetValueOrDefault(file, 1) > AssetFile.LongestChain)
                throw new FormatException($"more than {AssetFile.LongestChain} files refer to one another in a row");
            if (!lengths.ContainsKey(file)) lengths[file] = 1 + targets[file].Select(LengthFrom).DefaultIfEmpty().Max();
            chain.RemoveAt(chain.Count - 1);
            return lengths[file];
        }
    }

    void CheckFile(Type type, JsonElement json)
    {
        if (type == typeof(SceneObject)) CheckTemplate(json);
        else if (type == typeof(AnimatorController)) new DataFormat<AnimatorController>().CheckOrNull(json, this);
        else if (type == typeof(Timeline)) new DataFormat<Timeline>().CheckOrNull(json, this);
        else if (type == typeof(SpriteAtlas)) new DataFormat<AtlasFile>().CheckOrNull(json, this);
        else if (type == typeof(Sprite))
        {
            new DataFormat<SpriteFile>().CheckOrNull(json, this);
            if (!json.TryGetProperty("Atlas", out _) && !json.TryGetProperty("Texture", out _)) Asset(_file.Path, typeof(Texture));
        }
        else if (type == typeof(Material) && json.TryGetProperty("Values", out var values))
        {
            foreach (var value in values.EnumerateObject())
                if (value.Value.ValueKind == JsonValueKind.String && !Color.TryParse(value.Value.GetString(), out _))
                    Asset(value.Value.GetString()!, typeof(Texture));
        }
    }

    void CheckTemplate(JsonElement root)
    {
        _paths.Clear();
        _inherited.Clear();
        var objects = Walk(root, "").ToList();
        foreach (var (json, prefix) in objects)
        {
            _paths.Add(prefix);
            if (json.TryGetProperty("template", out _)) _inherited.Add(prefix);
        }
        foreach (var (json, prefix) in objects)
            foreach (var member in json.EnumerateObject()) CheckMember($"{NameOf(root)}/{prefix}"[..^1], member);
    }

    /// <summary>Every object with its path from the root, which ends in "/" except for the root itself.</summary>
    static IEnumerable<(JsonElement Json, string Prefix)> Walk(JsonElement json, string prefix) =>
        json.TryGetProperty("children", out var children) && children.ValueKind == JsonValueKind.Array
            ? children.EnumerateArray().Where(c => c.ValueKind == JsonValueKind.Object).SelectMany(c => Walk(c, $"{prefix}{NameOf(c)}/"))
                .Prepend((json, prefix))
            : [(json, prefix)];

    /// <summary>An unnamed copy of another template has that one's name, which only loading would tell.</summary>
    static string NameOf(JsonElement json)
    {
        if (json.TryGetProperty("name", out var name)) return name.ToString();
        return json.TryGetProperty("template", out _) ? "*" : "object";
    }

    void CheckMember(string item, JsonProperty member) => Try(item, member.Name, () =>
    {
        var value = member.Value;
        switch (member.Name)
        {
            case "name": break;
            case "template": Asset(value.ToString(), typeof(SceneObject)); break;
            case "tag": ValueFormats.Get<string>().CheckOrNull(value, this); break;
            case "layer": TemplateReader.LayerOf(value); break;
            case "active" or "survives": ValueFormats.Get<bool>().CheckOrNull(value, this); break;
            case "children":
                if (value.ValueKind != JsonValueKind.Array || value.EnumerateArray().Any(c => c.ValueKind != JsonValueKind.Object))
                    throw new FormatException("needs a list of objects");
                break;
            default:
                var type = TemplateReader.ComponentType(member.Name);
                foreach (var settings in value.ValueKind == JsonValueKind.Array ? [.. value.EnumerateArray()] : new[] { value })
                    CheckComponent(item, type, settings);
                break;
        }
    });

    void CheckComponent(string item, Type type, JsonElement settings)
    {
        if (settings.ValueKind != JsonValueKind.Object) throw new FormatException($"needs {{ }}, not {settings.GetRawText()}");
        foreach (var member in settings.EnumerateObject())
            Try(item, $"{type.Name}.{member.Name}", () => SettingTable.Of(type).Require(member.Name).Check(member.Value, this));
    }

    void Try(string item, string property, Action check)
    {
        var outer = _place;
        _place = $"{_file.Name}, object '{item}', {property}";
        try
        {
            check();
        }
        catch (FormatException e)
        {
            _mistakes.Add($"{_place}: {e.Message}");
        }
        _place = outer;
    }

    public void Asset(string reference, Type type)
    {
        if (type == typeof(Sprite) && AssetReference.AtlasSprite(reference) is var (atlas, name))
            _atlasUses.Add(new AtlasUse(_place, atlas, name));
        if (AssetReference.LeadsOutside(reference)) return;
        _references.Add((_file, AssetReference.Find(reference, type, bundle, builtIn)
            ?? throw AssetReference.Missing(reference, type, bundle)));
    }

    public void Part(string path)
    {
        var prefix = path == "." ? "" : TemplatePath.WithoutNumbers(path) + "/";
        if (!_paths.Contains(prefix) && !_inherited.Exists(start => prefix.StartsWith(start.Split('*')[0], StringComparison.Ordinal)))
            throw new FormatException($"there is no object at \"{path}\"");
    }
}
