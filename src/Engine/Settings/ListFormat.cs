/*
 * Reads, checks and copies lists, leaving the JSON and its errors to the array format but copying
 * the items itself.
 */
using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

sealed class ListFormat<T> : ValueFormat<List<T>>
{
    readonly ValueFormat<T> _items = ValueFormats.Get<T>();
    readonly ValueFormat<T[]> _array = ValueFormats.Get<T[]>();

    public override bool IsPlain => false;

    public override List<T> Copy(List<T> value, TreeCopier copier)
    {
        if (value is null) return null!;
        var copy = new List<T>(value);
        if (!_items.IsPlain)
            for (var i = 0; i < copy.Count; i++) copy[i] = _items.Copy(copy[i], copier);
        return copy;
    }

    /// <summary>
    /// JSON null is dealt with in ReadOrNull before Read runs, so the array to spread isn't null.
    /// </summary>
    protected override List<T> Read(JsonElement json, TemplateReader? template) => [.. _array.ReadOrNull(json, template)];

    protected override void Check(JsonElement json, IReferenceCheck references) => _array.CheckOrNull(json, references);
}
