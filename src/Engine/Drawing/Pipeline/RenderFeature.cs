using System.Text.Json;
using Engine.Content;
using Engine.Settings;

namespace Engine.Drawing.Pipeline;

/// <summary>An extra step in the drawing of cameras, such as shadows or a screen effect. It runs while PipelineSettings lists it.</summary>
public abstract class RenderFeature
{
    public string Name { get; set; } = "";
    public bool Active { get; set; } = true;

    public abstract PassEvent Event { get; }

    /// <summary>
    /// True for effects on the whole picture. Such a feature is asked about the base camera only. At AfterTransparents it runs once, when
    /// all cameras of the stack that come before the UI camera have drawn.
    /// </summary>
    public virtual bool OncePerStack => false;

    public abstract bool IsWantedBy(Camera camera);

    public abstract void Execute(CameraPicture picture);

    /// <summary>
    /// Reads a JSON list such as [{ "BloomFeature": { "Name": "Bloom" } }], with members written as in templates.
    /// Throws a FormatException that names the feature and the member.
    /// </summary>
    /// <param name="classes">The feature classes that the list may name.</param>
    public static List<RenderFeature> ReadList(byte[] json, params Type[] classes)
    {
        try
        {
            using var document = DataFile.Parse(json);
            return [.. document.RootElement.EnumerateArray().SelectMany(item => item.EnumerateObject())
                .Select(entry => Read(entry, classes))];
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            throw new FormatException(e.Message, e);
        }
    }

    static RenderFeature Read(JsonProperty entry, Type[] classes)
    {
        var type = Array.Find(classes, c => c.Name == entry.Name)
            ?? throw new FormatException($"there is no feature '{entry.Name}', only {string.Join(", ", classes.Select(c => c.Name))}");
        var feature = (RenderFeature)Activator.CreateInstance(type)!;
        var settings = SettingTable.Of(type);
        foreach (var member in entry.Value.EnumerateObject())
        {
            try
            {
                var setting = settings.Find(member.Name)
                    ?? throw new FormatException($"there is no such setting, only {settings.Names}");
                setting.Read(feature, member.Value, null);
            }
            catch (FormatException e)
            {
                throw new FormatException($"{entry.Name}.{member.Name}: {e.Message}", e);
            }
        }
        return feature;
    }
}
