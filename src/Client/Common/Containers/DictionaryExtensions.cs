using System.Runtime.InteropServices;

namespace Client.Common.Containers;

static class DictionaryExtensions
{
    /// <summary>The list, or other container, of a key. It is created at the key's first use.</summary>
    public static TValue GetOrCreate<TKey, TValue>(this Dictionary<TKey, TValue> items, TKey key)
        where TKey : notnull where TValue : class, new() =>
        CollectionsMarshal.GetValueRefOrAddDefault(items, key, out _) ??= new TValue();
}
