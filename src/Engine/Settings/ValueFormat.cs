using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

/// <summary>How values of one type stand in a template, and what a copy gets.</summary>
abstract class ValueFormat<T>
{
    /// <summary>Copies share plain values as they are.</summary>
    public virtual bool IsPlain => true;

    public virtual T Copy(T value, TreeCopier copier) => value;

    /// <summary>Fails with a FormatException that says what is wrong. Outside templates there is none, and nothing can refer to its objects.</summary>
    protected abstract T Read(JsonElement json, TemplateReader? template);

    public T ReadOrNull(JsonElement json, TemplateReader? template) =>
        json.ValueKind == JsonValueKind.Null && !typeof(T).IsValueType ? default! : Read(json, template);
}
