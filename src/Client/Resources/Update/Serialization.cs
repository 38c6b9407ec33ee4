using System.Text.Json.Serialization;

namespace Client.Resources.Update;

/// <summary>
/// A dictionary that System.Text.Json reads and writes as two parallel arrays, "keys" and "values", as in the asset lists. A
/// subclass needs a parameterless constructor.
/// </summary>
class Serialization<TKey, TValue> : IJsonOnSerializing, IJsonOnDeserialized where TKey : notnull
{
    [JsonInclude] public List<TKey> keys = [];
    [JsonInclude] public List<TValue> values = [];
    Dictionary<TKey, TValue> target;

    public Serialization() : this([]) { }

    /// <summary>Wraps the dictionary without copying it.</summary>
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
        var count = Math.Min(keys.Count, values.Count);
        target = new Dictionary<TKey, TValue>(count);
        for (var index = 0; index < count; index++) target.Add(keys[index], values[index]);
    }

    void IJsonOnSerializing.OnSerializing() => OnBeforeSerialize();
    void IJsonOnDeserialized.OnDeserialized() => OnAfterDeserialize();
}
