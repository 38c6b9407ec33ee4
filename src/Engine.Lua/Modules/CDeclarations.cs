using System.Globalization;
using System.Text.RegularExpressions;

namespace Engine.Lua.Modules;

/// <summary>
/// Parses and stores the C types that one environment's scripts declare. Only numbers, arrays and structs are supported: pointers and
/// functions would escape the bounds checks.
/// </summary>
sealed partial class CDeclarations
{
    const int Deepest = 30;                         // nesting limit, so that crafted input can't overflow the stack

    readonly Dictionary<string, CType> _types = [];
    List<string> _words = [];                       // the tokens of the text being parsed
    int _next;

    public CDeclarations()
    {
        foreach (var (size, names) in (ReadOnlySpan<(int, string[])>)[(1, ["char", "int8_t"]), (2, ["short", "int16_t"]),
            (4, ["int", "int32_t"]), (8, ["long", "long long", "int64_t"])])
        {
            foreach (var name in names)
            {
                _types[name] = CType.Number(name, size);
                _types["signed " + name] = _types[name];
                var unsigned = name.EndsWith("_t", StringComparison.Ordinal) ? "u" + name : "unsigned " + name;
                _types[unsigned] = CType.Number(unsigned, size, isSigned: false);
            }
        }
        _types["unsigned"] = _types["unsigned int"];
        _types["size_t"] = _types["uint64_t"];
        _types["bool"] = CType.Number("bool", 1, isSigned: false);
        _types["_Bool"] = _types["bool"];
        _types["float"] = CType.Number("float", 4, isFloat: true);
        _types["double"] = CType.Number("double", 8, isFloat: true);
    }

    [GeneratedRegex(@"//.*|/\*[\s\S]*?\*/|\s+")]
    static partial Regex Gaps { get; }

    [GeneratedRegex(@"\w+|\S")]
    static partial Regex Words { get; }

    void Read(string text)
    {
        _words = [.. Words.Matches(Gaps.Replace(text, " ")).Select(m => m.Value)];
        _next = 0;
    }

    string Word => _next < _words.Count ? _words[_next] : "";

    bool Take(string word)
    {
        if (Word != word) return false;
        _next++;
        return true;
    }

    void Need(string word)
    {
        if (!Take(word)) throw Unknown();
    }

    FormatException Unknown() =>
        new(
            $"'{Word}' isn't understood after '{string.Join(' ', _words.Take(_next).TakeLast(4))}': there are only numbers, arrays and "
                + "structures");

    /// <summary>Adds declarations such as "struct point { int x, y; }; typedef struct point point;".</summary>
    public void Add(string text)
    {
        Read(text);
        while (Word != "")
        {
            var isName = Take("typedef");
            var type = ReadType();
            if (isName)
            {
                var (name, named) = ReadName(type);
                _types[name] = named;
            }
            Need(";");
        }
    }

    /// <summary>Parses a type such as "int[3]". The length "?" is replaced with count, which is then set to null.</summary>
    public CType Find(string text, ref int? count)
    {
        Read(text);
        var type = ReadType();
        if (Word == "[" && _words.ElementAtOrDefault(_next + 1) == "?")
        {
            _words[_next + 1] = $"{count ?? throw new FormatException($"'{text}' needs a number of items")}";
            count = null;
        }
        type = ReadLengths(type);
        return Word == "" ? type : throw Unknown();
    }

    CType ReadType(int depth = 0)
    {
        if (Take("struct"))
        {
            var name = Word == "{" ? "struct" : "struct " + _words.ElementAtOrDefault(_next++);
            if (Take("{")) _types[name] = CType.Structure(name, ReadFields(depth + 1));
            return _types.GetValueOrDefault(name) ?? throw new FormatException($"There is no '{name}'");
        }
        // Take the longest known name: "unsigned long long" before "unsigned long" before "unsigned".
        for (var length = 3; length > 0; length--)
        {
            if (!_types.TryGetValue(string.Join(' ', _words.Skip(_next).Take(length)), out var type)) continue;
            _next = Math.Min(_next + length, _words.Count);
            return type;
        }
        throw Unknown();
    }

    List<(string, CType)> ReadFields(int depth)
    {
        if (depth > Deepest) throw Unknown();
        var fields = new List<(string, CType)>();
        while (!Take("}"))
        {
            var type = ReadType(depth);
            do fields.Add(ReadName(type));
            while (Take(","));
            Need(";");
        }
        return fields;
    }

    (string Name, CType Type) ReadName(CType type)
    {
        if (Word == "" || !char.IsLetter(Word[0]) && Word[0] != '_') throw Unknown();
        var name = _words[_next++];
        return (name, ReadLengths(type));
    }

    /// <summary>Parses array lengths. As in C, int[2][3] is two arrays of three.</summary>
    CType ReadLengths(CType type, int depth = 0)
    {
        if (!Take("[")) return type;
        if (depth > Deepest || !int.TryParse(Word, NumberStyles.None, CultureInfo.InvariantCulture, out var count)) throw Unknown();
        _next++;
        Need("]");
        return ReadLengths(type, depth + 1).ArrayOf(count);
    }
}
