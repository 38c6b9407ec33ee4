/*
 * Maps names to numbers and back; when several names share a number, FindName returns the one that
 * was added first.
 */
namespace Engine.Lua.Modules;

sealed class EnumType
{
    readonly Dictionary<string, int> _values = [];
    readonly Dictionary<int, string> _names = [];

    public void Add(string name, int value)
    {
        _values[name] = value;
        _names.TryAdd(value, name);
    }

    public string? FindName(int value) => _names.GetValueOrDefault(value);

    public bool TryGetValue(string name, out int value) => _values.TryGetValue(name, out value);
}
