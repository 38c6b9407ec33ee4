namespace Engine.Drawing;

/// <summary>An interned name of a shader value. Keep it in a field if the value is set every frame.</summary>
public readonly record struct ValueId
{
    static readonly Dictionary<string, int> s_numbers = [];
    static readonly List<string> s_names = [];
    static readonly Dictionary<string, ValueId> s_keywords = [];

    readonly int _number;

    public ValueId(string name)
    {
        if (s_numbers.TryGetValue(name, out _number)) return;
        _number = s_names.Count;
        s_numbers[name] = _number;
        s_names.Add(name);
    }

    public static implicit operator ValueId(string name) => new(name);

    public override string ToString() => s_names[_number];

    /// <summary>
    /// The name of a texture's tiling and offset: coordinates are multiplied by its x and y, then shifted by its z and w.
    /// </summary>
    public static ValueId PlacementOf(ValueId texture) => new(texture + "_ST");

    /// <summary>Keywords are stored as values, 1 while they are on, so that one lookup serves both.</summary>
    internal static ValueId OfKeyword(string keyword)
    {
        if (s_keywords.TryGetValue(keyword, out var id)) return id;
        id = new ValueId("keyword " + keyword);
        s_keywords[keyword] = id;
        return id;
    }
}
