using Engine;
using Packer.Making;

namespace Packer.Models;

/// <summary>
/// Reads recipes and the palette for one job. A recipe is found by its bare name: beside the file that names it, else below content/models.
/// </summary>
sealed class RecipeLibrary
{
    /// <summary>How many recipes may extend or use one another in a row.</summary>
    public const int LongestChain = 32;

    const string PaletteFile = "palette.json";

    readonly Action<string> _uses;
    readonly string _folder;
    readonly ILookup<string, string> _files;
    readonly Dictionary<string, Recipe?> _read = [];          // null while the recipe's base is being read
    readonly Dictionary<string, Color> _palette;
    int _depth;

    /// <param name="source">A file of the content or of a sample; the library is searched for from there upwards.</param>
    /// <param name="uses">Is told of every file that the result depends on, before it is read.</param>
    public RecipeLibrary(string source, Action<string> uses)
    {
        _uses = uses;
        _folder = FindFolder(source);
        _files = FolderWalk.Files(_folder).Select(file => file.FullName)
            .Where(file => file.EndsWith(Recipe.Ending, StringComparison.Ordinal))
            .ToLookup(file => Path.GetFileName(file)[..^Recipe.Ending.Length]);
        var palette = Path.Combine(_folder, PaletteFile);
        _palette = Parse<Dictionary<string, string>>(palette).ToDictionary(entry => entry.Key, entry =>
            Color.TryParse(entry.Value, out var color)
                ? color
                : throw new FormatException($"{palette}: '{entry.Key}' needs a colour such as \"#ff8000\""));
    }

    public Color ColorOf(string name) =>
        _palette.TryGetValue(name, out var color) ? color : throw new FormatException($"there is no colour '{name}' in {PaletteFile}");

    /// <param name="user">The file that names the recipe. It doesn't find itself while the library has that name too.</param>
    public Recipe Find(string name, string user)
    {
        var beside = Path.GetFullPath(name + Recipe.Ending, Path.GetDirectoryName(user)!);
        _uses(beside);
        if (File.Exists(beside) && (beside != user || !_files.Contains(name))) return Read(beside);
        return _files[name].ToArray() switch
        {
            [var file] => Read(file),
            [] => throw new FormatException($"there is no recipe '{name}' beside this file or in {_folder}"),
            var files => throw new FormatException($"there are several recipes '{name}': {string.Join(", ", files)}"),
        };
    }

    public Recipe Read(string file)
    {
        if (_read.TryGetValue(file, out var known)) return known ?? throw new FormatException($"{file}: the recipe extends itself");
        if (++_depth > LongestChain) throw new FormatException($"{file}: more than {LongestChain} recipes extend one another");
        _read[file] = null;
        var recipe = Parse<Recipe>(file);
        var basis = recipe.Extends == null ? null : SourceErrors.Naming(file, () => Find(recipe.Extends, file));
        _depth--;
        recipe = recipe with { File = file, Base = basis };
        _read[file] = recipe;
        return recipe;
    }

    public T Parse<T>(string file)
    {
        _uses(file);
        return RecipeFile.Read<T>(file);
    }

    static string FindFolder(string source)
    {
        for (var folder = Path.GetDirectoryName(source); folder != null; folder = Path.GetDirectoryName(folder))
            foreach (var candidate in new[] { Path.Combine(folder, "models"), Path.Combine(folder, "content", "models") })
                if (File.Exists(Path.Combine(candidate, PaletteFile))) return candidate;
        throw new FormatException($"{source}: no folder above it holds models/{PaletteFile}");
    }
}
