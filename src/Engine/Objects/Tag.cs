/*
 * Gives each distinct name one number, its index in a shared list, under a lock.
 */
namespace Engine.Objects;

/// <summary>A label for objects. It is interned, so comparing tags compares integers.</summary>
public readonly record struct Tag
{
    /// <summary>
    /// Number 0 is the empty name, so default(Tag) equals new Tag("").
    /// </summary>
    static readonly Dictionary<string, int> s_numbers = new() { [""] = 0 };
    static readonly List<string> s_names = [""];

    readonly int _number;

    /// <summary>
    /// Must follow both tables: static initialisers run in textual order.
    /// </summary>
    public static readonly Tag MainCamera = new("MainCamera");

    public Tag(string name)
    {
        lock (s_numbers)
        {
            if (s_numbers.TryGetValue(name, out _number)) return;
            _number = s_names.Count;
            s_numbers[name] = _number;
            s_names.Add(name);
        }
    }

    public static implicit operator Tag(string name) => new(name);

    public override string ToString()
    {
        lock (s_numbers) return s_names[_number];
    }
}
