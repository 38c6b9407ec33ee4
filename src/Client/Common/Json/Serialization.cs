using System.Text.Json.Serialization;

namespace Client.Common.Json;

/// <summary>
/// A dictionary in the form of the asset lists: two arrays, keys and values. System.Text.Json reads and writes it;
/// a subclass needs a constructor without arguments.
/// </summary>
class Serialization<TKey, TValue> : IJsonOnSerializing, IJsonOnDeserialized where TKey : notnull
{
    [JsonInclude] public List<TKey> keys = [];
    [JsonInclude] public List<TValue> values = [];
    Dictionary<TKey, TValue> target;

    public Serialization() : this([]) { }

    /// <summary>Shares the dictionary.</summary>
    public Serialization(Dictionary<TKey, TValue> target) => this.target = target;

    [JsonIgnore]
    public Dictionary<TKey, TValue> _Dict
    {
        get => target;
        set => target = value;
    }

    public void Clear() => target.Clear();

    public virtual void OnBeforeSerialize()
    {
        keys = [.. target.Keys];
        values = [.. target.Values];
    }

    public virtual void OnAfterDeserialize()
    {
        int count = Math.Min(keys.Count, values.Count);
        target = new Dictionary<TKey, TValue>(count);
        for (int index = 0; index < count; index++) target.Add(keys[index], values[index]);
    }

    void IJsonOnSerializing.OnSerializing() => OnBeforeSerialize();
    void IJsonOnDeserialized.OnDeserialized() => OnAfterDeserialize();
}
