using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

/// <summary>The format of a reference to a scene object or component, in this template or another.</summary>
sealed class PartFormat<T> : ValueFormat<T> where T : EngineObject
{
    public override bool IsPlain => false;

    public override T Copy(T value, TreeCopier copier) => copier.Translate(value);

    protected override T Read(JsonElement json, TemplateReader? template) => template != null ? template.FindPart<T>(json) : throw new FormatException("refers to an object, which only templates can");

    protected override void Check(JsonElement json, IReferenceCheck references)
    {
        if (json.ValueKind == JsonValueKind.Object && json.TryGetProperty("template", out var template)) references.Asset(template.ToString(), typeof(SceneObject));
        else references.Part(ValueFormats.Get<string>().ReadOrNull(json, null));
    }
}
