using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

/// <summary>Defines how values of one type are read from a template and how they are copied.</summary>
abstract class ValueFormat<T>
{
    /// <summary>True if a copy can use the same value, so that Copy needn't be called.</summary>
    public virtual bool IsPlain => true;

    public virtual T Copy(T value, TreeCopier copier) => value;

    /// <summary>
    /// Parses a value, or throws a FormatException that says what is wrong. template is null when reading other files, which
    /// therefore can refer only to whole templates.
    /// </summary>
    protected abstract T Read(JsonElement json, TemplateReader? template);

    public T ReadOrNull(JsonElement json, TemplateReader? template) =>
        json.ValueKind == JsonValueKind.Null && !typeof(T).IsValueType ? default! : Read(json, template);

    /// <summary>Throws like Read, but loads nothing and makes no engine object, so any thread may call.</summary>
    protected virtual void Check(JsonElement json, IReferenceCheck references) => Read(json, null);

    public void CheckOrNull(JsonElement json, IReferenceCheck references)
    {
        if (json.ValueKind != JsonValueKind.Null || typeof(T).IsValueType) Check(json, references);
    }
}
