using System.Diagnostics.CodeAnalysis;

namespace ZorvGame;

/// <summary>A dictionary with reverse lookup by value. Only Add and the two-argument Remove keep both directions in sync.</summary>
class BiDictionary<T1, T2> : Dictionary<T1, T2> where T1 : notnull where T2 : notnull
{
    readonly Dictionary<T2, T1> _reverseMap = [];

    /// <summary>Adds the pair. Throws, and changes nothing, if the key or the value already exists.</summary>
    public new void Add(T1 item1, T2 item2)
    {
        if (_reverseMap.ContainsKey(item2)) throw new ArgumentException($"The value {item2} has a key already", nameof(item2));
        base.Add(item1, item2);
        _reverseMap.Add(item2, item1);
    }

    public void Remove(T1 item1, T2 item2)
    {
        Remove(item1);
        _reverseMap.Remove(item2);
    }

    /// <summary>The key of a value. Throws if the value is unknown.</summary>
    public T1 GetReversed(T2 key) => _reverseMap[key];

    public bool TryGetValueReversed(T2 key, [MaybeNullWhen(false)] out T1 value) => _reverseMap.TryGetValue(key, out value);
}
