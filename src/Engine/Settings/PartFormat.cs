using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

/// <summary>
/// The format of a reference to a scene object or component, in this template or another. A data file can only name a template.
/// </summary>
sealed class PartFormat<T> : ValueFormat<T> where T : EngineObject
{
    public override bool IsPlain => false;

    public override T Copy(T value, TreeCopier copier) => copier.Translate(value);

    protected override T Read(JsonElement json, TemplateReader? template) => TemplateReader.FindPart<T>(json, template);

    protected override void Check(JsonElement json, IReferenceCheck references)
    {
        if (json.ValueKind == JsonValueKind.Object && json.TryGetProperty("template", out var template))
            references.Asset(template.ToString(), typeof(SceneObject));
        else references.Part(ValueFormats.Get<string>().ReadOrNull(json, null));
    }
}
