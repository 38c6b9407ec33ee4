using System.Runtime.InteropServices;

namespace Client.Common.Containers;

static class DictionaryExtensions
{
    /// <summary>The list, or other container, of a key. It is created at the key's first use.</summary>
    public static TValue GetOrCreate<TKey, TValue>(this Dictionary<TKey, TValue> items, TKey key)
        where TKey : notnull where TValue : class, new() =>
        CollectionsMarshal.GetValueRefOrAddDefault(items, key, out _) ??= new TValue();

    /// <summary>The same for a dictionary that keeps its keys in the order in which they came.</summary>
    public static TValue GetOrCreate<TKey, TValue>(this OrderedDictionary<TKey, TValue> items, TKey key)
        where TKey : notnull where TValue : class, new()
    {
        if (items.TryGetValue(key, out var value)) return value;
        value = new TValue();
        items.Add(key, value);
        return value;
    }
}
