/*
 * Reads, checks and copies arrays by passing each item to the format of the item type, with one
 * loop behind both reading and checking.
 */
using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

sealed class ArrayFormat<T> : ValueFormat<T[]>
{
    readonly ValueFormat<T> _items = ValueFormats.Get<T>();

    /// <summary>
    /// Not plain even for numbers: sharing the array would let a change in one copy show in the
    /// other.
    /// </summary>
    public override bool IsPlain => false;

    public override T[] Copy(T[] value, TreeCopier copier)
    {
        if (value is null or []) return value!;
        var copy = (T[])value.Clone();
        // Clone is shallow, so items such as part references still have to be translated one by
        // one.
        if (!_items.IsPlain)
            for (var i = 0; i < copy.Length; i++) copy[i] = _items.Copy(copy[i], copier);
        return copy;
    }

    protected override T[] Read(JsonElement json, TemplateReader? template) => Each(json, item => _items.ReadOrNull(item, template));

    protected override void Check(JsonElement json, IReferenceCheck references) => Each(json, item =>
    {
        _items.CheckOrNull(item, references);
        return default!;
    });

    static T[] Each(JsonElement json, Func<JsonElement, T> read)
    {
        if (json.ValueKind != JsonValueKind.Array) throw new FormatException($"needs a list, not {json.GetRawText()}");
        var items = new T[json.GetArrayLength()];
        foreach (var (i, item) in json.EnumerateArray().Index())
        {
            try
            {
                items[i] = read(item);
            }
            catch (FormatException e)
            {
                // Nested errors add up to a path, such as "item 2: item 0: needs a number, not
                // true".
                throw new FormatException($"item {i}: {e.Message}", e);
            }
        }
        return items;
    }
}
