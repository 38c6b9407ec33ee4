using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

sealed class ArrayFormat<T> : ValueFormat<T[]>
{
    readonly ValueFormat<T> _items = ValueFormats.Get<T>();

    public override bool IsPlain => false;

    public override T[] Copy(T[] value, TreeCopier copier)
    {
        if (value is null or []) return value!;
        var copy = (T[])value.Clone();
        if (!_items.IsPlain)
            for (var i = 0; i < copy.Length; i++) copy[i] = _items.Copy(copy[i], copier);
        return copy;
    }

    protected override T[] Read(JsonElement json, TemplateReader? template)
    {
        if (json.ValueKind != JsonValueKind.Array) throw new FormatException($"needs a list, not {json.GetRawText()}");
        var items = new T[json.GetArrayLength()];
        for (var i = 0; i < items.Length; i++)
        {
            try
            {
                items[i] = _items.ReadOrNull(json[i], template);
            }
            catch (FormatException e)
            {
                throw new FormatException($"item {i}: {e.Message}", e);
            }
        }
        return items;
    }
}
