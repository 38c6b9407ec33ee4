/*
 * Turns a JSON description into a Material: Read finds the shader, applies queue and keywords,
 * then passes each entry of Values to Set, which picks the type to store. Only "Shader" is
 * required. An unknown shader or property throws, so a misspelt name fails the load instead of
 * being ignored.
 */
using System.Numerics;
using System.Text.Json;
using Engine.Content;
using Engine.Settings;

namespace Engine.Drawing.Formats;

/// <summary>
/// A material as a file:
///
///     { "Shader": "Models/Lit", "Queue": 2100, "Keywords": ["_PULSE"],
///       "Values": { "_Color": "orange", "_MainTex": "pictures/wood", "_Speed": 2, "_Wind": [1, 0, 0, 0] } }
/// </summary>
static class MaterialFile
{
    public static Material Read(AssetFile file)
    {
        using var json = DataFile.Parse(file.Decoded<byte[]>());
        var root = json.RootElement;
        var name = root.GetProperty("Shader").GetString()!;
        if (file.Folder.IsBundle) file.Folder.LoadAll<Shader>("");             // the shader may lie in the same bundle
        var material = new Material(Shader.Find(name) ?? throw new FormatException($"there is no shader '{name}'"));
        if (root.TryGetProperty("Queue", out var queue)) material.Queue = queue.GetInt32();
        if (root.TryGetProperty("Keywords", out var keywords))
            foreach (var keyword in keywords.EnumerateArray()) material.Values.SetKeyword(keyword.GetString()!, true);
        if (!root.TryGetProperty("Values", out var values)) return material;
        foreach (var value in values.EnumerateObject())
        {
            if (!material.Has(value.Name)) throw new FormatException($"shader '{name}' has no property '{value.Name}'");
            Set(material, value.Name, value.Value);
        }
        return material;
    }

    /// <summary>
    /// The JSON alone doesn't tell the type, so the material's present value is asked first: where
    /// it holds a texture, "pictures/wood" is read as one, while elsewhere a string such as
    /// "orange" is a colour. The texture test must therefore stay ahead of the string test. Arrays
    /// become vectors, and what is left is read as a float.
    /// </summary>
    static void Set(Material material, ValueId name, JsonElement value)
    {
        if (material.Get(name).Texture is not null) material.Values.SetTexture(name, Resource<Texture>(value));
        else if (value.ValueKind == JsonValueKind.String) material.Values.SetColor(name, Resource<Color>(value));
        else if (value.ValueKind == JsonValueKind.Array) material.Values.SetVector(name, Resource<Vector4>(value));
        else material.Values.SetFloat(name, Resource<float>(value));
    }

    static T Resource<T>(JsonElement value) => ValueFormats.Get<T>().ReadOrNull(value, null);
}
