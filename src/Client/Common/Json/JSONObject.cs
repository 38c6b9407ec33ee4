using Engine;
using Engine.Lua;
using TinyJSON;

namespace Client.Common.Json;

/// <summary>
/// The JSON value that the client and scripts use for settings, responses, parameters and tables. It wraps a tree node. The indexers, Copy
/// and the Add methods share nodes rather than cloning them, so a change is visible through every wrapper. Any thread may parse and print,
/// but a tree must not change while another thread reads it.
/// </summary>
sealed partial class JSONObject
{
    [DistinctInLua] public enum Type { NULL, STRING, NUMBER, OBJECT, ARRAY, BOOL }

    /// <summary>The names of an object's members.</summary>
    public sealed class JsonBetterList<T> : List<T>
    {
        public void LegalAdd(T item) => Add(item);
    }

    const string Channel = "json";
    const long DoubleLimit = 1_000_000_000_000_000;   // doubles are printed with 15 digits

    [ThreadStatic] static Parser m_parser;
    [ThreadStatic] static Printer? m_printer;
    [ThreadStatic] static Printer? m_pretty_printer;

    Node m_tiny_node;
    JsonBetterList<string>? m_keys;   // null until first read

    public JSONObject() : this(Type.NULL) { }

    public JSONObject(Type t) => m_tiny_node = t switch
    {
        Type.STRING => "",
        Type.NUMBER => 0.0,
        Type.OBJECT => Node.NewTable(),
        Type.ARRAY => Node.NewArray(),
        Type.BOOL => true,
        _ => Node.NewNull(),
    };

    public JSONObject(bool val) => m_tiny_node = val;
    public JSONObject(double val) => m_tiny_node = val;
    public JSONObject(int val) => m_tiny_node = val;
    public JSONObject(long val) => m_tiny_node = val;
    public JSONObject(Node? node) => m_tiny_node = node ?? Node.NewNull();

    /// <summary>Makes an object with string members. The strings are not parsed as JSON.</summary>
    public JSONObject(Dictionary<string, string>? texts)
    {
        m_tiny_node = Node.NewTable();
        foreach (var (name, text) in texts ?? []) m_tiny_node[name] = text;
    }

    /// <summary>Parses the text: "5" becomes a number. Blank text and invalid JSON become a string value.</summary>
    public JSONObject(string? text)
    {
        if (text == null) m_tiny_node = Node.NewNull();
        else if (string.IsNullOrWhiteSpace(text)) m_tiny_node = text;
        else
        {
            m_tiny_node = m_parser.Load(text) ?? text;
            TellRefusal();
        }
    }

    /// <summary>Reads binary JSON or UTF-8 text. Damaged data becomes a null.</summary>
    public JSONObject(byte[]? data, bool is_bin)
    {
        m_tiny_node = Node.NewNull();
        if (data is not { Length: > 0 }) return;
        try
        {
            m_tiny_node = (is_bin ? m_parser.LoadBinary(data) : m_parser.Load(data)) ?? m_tiny_node;
        }
        catch (ArgumentException)
        {
        }
        TellRefusal();
    }

    /// <summary>Callers notice damaged data. Sound data that is too much for the parser would look like that to them.</summary>
    static void TellRefusal()
    {
        if (m_parser.Error is { } reason) Log.Error(Channel, reason);
    }

    /// <summary>Makes a string value without parsing the text. Use it for player input.</summary>
    public static JSONObject StringJson(string? text) => new(text == null ? Node.NewNull() : Node.NewString(text));

    /// <summary>
    /// Makes a member's value from a text. It is parsed as JSON, but a number that would print differently stays a text, such as the
    /// version "1.10", or an id of more digits than a number has.
    /// </summary>
    internal static JSONObject FromText(string? text)
    {
        var json = new JSONObject(text);
        return json.IsNumber && json.print() != text!.Trim() ? StringJson(text) : json;
    }

    public JSONObject Copy() => new(m_tiny_node);

    public static bool IsValid(JSONObject? json) => json != null && json.type != Type.NULL;
    public static bool IsObject(JSONObject? json) => json != null && json.type == Type.OBJECT;

    public static Type TinyType2JsonType(Node.Kind kind) => kind switch
    {
        Node.Kind.NONE or Node.Kind.NULL => Type.NULL,
        Node.Kind.BOOLEAN => Type.BOOL,
        Node.Kind.STRING => Type.STRING,
        Node.Kind.ARRAY => Type.ARRAY,
        Node.Kind.TABLE => Type.OBJECT,
        _ => Type.NUMBER,
    };

    public Type type => TinyType2JsonType(m_tiny_node.GetKind());

    public bool IsAny => m_tiny_node.IsAny();
    public bool IsNull => m_tiny_node.IsNull();
    public bool IsBool => m_tiny_node.IsBool();
    public bool IsInt => m_tiny_node.IsInt();
    public bool IsLong => m_tiny_node.IsLong();
    public bool IsULong => m_tiny_node.IsULong();
    public bool IsUInt => m_tiny_node.IsUInt();
    public bool IsNumber => m_tiny_node.IsNumber();
    public bool IsString => m_tiny_node.IsString();
    public bool IsArray => m_tiny_node.IsArray();
    public bool IsTable => m_tiny_node.IsTable();

    // The As… properties throw InvalidCastException if the value has another type.
    public bool AsBool => m_tiny_node.AsBool();
    public int AsInt => m_tiny_node.AsInt();
    public long AsLong => m_tiny_node.AsLong();
    public ulong AsULong => m_tiny_node.AsULong();
    public uint AsUInt => m_tiny_node.AsUInt();
    public double AsDouble => m_tiny_node.AsNumber();
    public float AsFloat => (float)m_tiny_node.AsNumber();
    public string AsString => m_tiny_node.AsString();
    public List<Node> AsArray => m_tiny_node.AsArray();
    public Dictionary<string, Node> AsTable => m_tiny_node.AsTable();

    public bool b => AsBool;
    public int n1 => AsInt;
    public long l => AsLong;
    public double n => AsDouble;
    public string str => AsString;

    public bool ValueEquals(JSONObject? other) => other != null && m_tiny_node.ValueEquals(other.m_tiny_node);

    /// <summary>The JSON text, or null if the tree contains a cycle.</summary>
    public string? print(bool pretty = false)
    {
        var printer = pretty ? m_pretty_printer ??= new Printer(pretty: true) : m_printer ??= new Printer();
        return printer.String(m_tiny_node);
    }

    public override string? ToString() => print();
    public string? ToString(bool pretty) => print(pretty);
}
