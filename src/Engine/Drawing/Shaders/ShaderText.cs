using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;

namespace Engine.Drawing.Shaders;

/// <summary>
/// A shader as people write it: a small header, then GLSL 3.30 for each stage. An example:
///
///     shader    Effects/Glow
///     queue     3000
///     blend     add                // none, alpha, premultiplied, add, multiply
///     depth     test               // test-write, test, write, off
///     cull      back               // back, front, none
///     stencil   equal 0 increment  // always, equal, unequal; the reference; keep, replace, increment. Or: off
///     include   Surface            // the functions and properties of Surface.glsl
///     color     _Color     1 1 1 1
///     texture   _MainTex   white   // or clear
///     float     _Speed     2       // and vector
///     keywords  _PULSE _Speed?     // the second one is on, as HAS_Speed, while somebody has set that property
///
///     [vertex]
///     out vec2 uv;
///     void main() { uv = Placed(Uv, _MainTex_ST); gl_Position = ToClip(WorldPosition()); }
///
///     [fragment]
///     in vec2 uv;
///     out vec4 color;
///     void main() { color = texture(_MainTex, uv) * _Color; }
///
/// Properties need no declaration in GLSL; Common.glsl has what else every stage knows. A keyword that is on is
/// defined in both stages. Further passes begin with a line [pass] and may set blend, depth and cull anew.
/// A pass with a line "name X" is drawn only when a render feature asks for X. A section [blit] is a whole pass for Blitter:
/// a fragment stage that reads "uv" and writes "color".
/// Where other lines were put in, "#line 12 0" tells that the author's line 12 comes next; in a header it stands in a comment.
/// </summary>
sealed partial class ShaderText
{
    public sealed record Pass(RenderState State, string? Name)
    {
        public Stage Vertex { get; set; }
        public Stage Fragment { get; set; }
    }

    /// <summary>The GLSL code of a stage, and the line of the file at which it starts.</summary>
    public readonly record struct Stage(string Code, int FirstLine);

    /// <summary>A variant has a bit for each keyword.</summary>
    const int MostKeywords = 30;

    const string BlitVertex = "out vec2 uv; void main() { uv = Uv; gl_Position = vec4(Position, 1); }";
    const string BlitInputs = "in vec2 uv; out vec4 color; ";

    readonly StringBuilder _declarations = new();
    string? _passName;
    RenderState _state = new(Blend.None, DepthTest.LessOrEqual, true, Cull.Back);

    ShaderText(string file) => File = file;

    public string File { get; }
    public string Name { get; set; } = "";
    public int Queue { get; private set; } = 2000;
    public Dictionary<ValueId, ShaderValue> Properties { get; } = [];
    public List<string> Keywords { get; } = [];
    public List<Pass> Passes { get; } = [];

    /// <summary>The GLSL of the included files.</summary>
    public List<string> Includes { get; } = [];

    /// <summary>The properties as GLSL uniform declarations.</summary>
    public string Declarations => _declarations.ToString();

    /// <summary>Throws a FormatException that names file and line.</summary>
    public static ShaderText Parse(string text, string file)
    {
        var shader = new ShaderText(file);
        var lines = text.ReplaceLineEndings("\n").Split('\n');
        var section = "";
        var first = 0;
        var added = 0;
        for (var i = 0; i <= lines.Length; i++)
        {
            var line = i < lines.Length ? lines[i].Trim() : "[end]";
            try
            {
                if (NextLine().Match(line) is { Success: true } next) added = i + 2 - Whole(next.Groups[1].Value, int.MaxValue);
                if (line is "[pass]" or "[vertex]" or "[fragment]" or "[blit]" or "[end]")
                {
                    shader.EndSection(section, string.Join('\n', lines, first, i - first), first + 1);
                    section = line;
                    first = i + 1;
                    if (line == "[end]"
                        && (shader.Passes.Count == 0 || shader.Passes.Exists(p => p.Vertex.Code == null || p.Fragment.Code == null)))
                        throw new FormatException("a pass needs [vertex] and [fragment]");
                }
                else if (section is "" or "[pass]") shader.ReadLine(line);
            }
            catch (FormatException e)
            {
                throw new FormatException($"{file}:{Math.Min(i + 1, lines.Length) - added}: {e.Message}");
            }
        }
        return shader;
    }

    void EndSection(string section, string code, int firstLine)
    {
        if (section == "")
        {
            if (Name == "") throw new FormatException("the header names no shader");
            return;
        }
        if (section == "[pass]" || Passes.Count == 0 || section is "[vertex]" or "[blit]" && Passes[^1].Vertex.Code != null)
        {
            Passes.Add(new Pass(_state, _passName));
            _passName = null;
        }
        if (section == "[blit]")
        {
            Passes[^1].Vertex = new Stage(BlitVertex, firstLine);
            Passes[^1].Fragment = new Stage(BlitInputs + code, firstLine);
        }
        if (section == "[vertex]") Passes[^1].Vertex = new Stage(code, firstLine);
        if (section == "[fragment]" && Passes[^1].Fragment.Code != null)
            throw new FormatException("a pass can't have two [fragment] sections");
        if (section == "[fragment]") Passes[^1].Fragment = new Stage(code, firstLine);
    }

    void ReadLine(string line)
    {
        var words = line.Split("//")[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0) return;
        var value = words.Length > 1 ? words[1] : throw new FormatException($"'{words[0]}' needs a value");
        switch (words[0])
        {
            case "shader": Name = string.Join(' ', words[1..]); break;
            case "queue": Queue = Whole(value, short.MaxValue); break;
            case "blend": _state = _state with { Blend = Choice<Blend>(value) }; break;
            case "cull": _state = _state with { Cull = Choice<Cull>(value) }; break;
            case "depth":
                _state = _state with
                {
                    DepthTest = value.StartsWith("test", StringComparison.Ordinal) ? DepthTest.LessOrEqual : DepthTest.Always,
                    DepthWrite = value switch
                    {
                        "test-write" or "write" => true,
                        "test" or "off" => false,
                        _ => throw new FormatException($"depth can't be '{value}': test-write, test, write or off"),
                    },
                };
                break;
            case "stencil":
                _state = _state with
                {
                    Stencil = words switch
                    {
                        [_, var test, var reference, var change] =>
                            new Stencil(Choice<StencilTest>(test), (byte)Whole(reference, byte.MaxValue), Choice<StencilChange>(change)),
                        [_, "off", ..] => default,
                        _ => throw new FormatException("stencil needs a test, a reference and a change, or off"),
                    },
                };
                break;
            case "name": _passName = value; break;
            case "include": Include(value); break;
            case "keywords":
                Keywords.AddRange(words[1..]);
                if (Keywords.Count > MostKeywords) throw new FormatException($"a shader can't have more than {MostKeywords} keywords");
                break;
            case "float" or "vector" or "color" or "texture": AddProperty(words[0], value, words[2..]); break;
            default: throw new FormatException($"the header has no word '{words[0]}'");
        }
    }

    void Include(string name)
    {
        var code = Shader.ReadResource(name + ".glsl");
        Includes.Add(code);
        foreach (var line in code.Split('\n'))
            if (line.StartsWith("//!", StringComparison.Ordinal)) ReadLine(line[3..]);
    }

    void AddProperty(string kind, string name, string[] values)
    {
        if (kind == "texture")
        {
            var texture = values switch
            {
                [] or ["white"] => Texture.White,
                ["clear"] => Texture.Clear,
                _ => throw new FormatException($"a texture starts as white or clear, not '{values[0]}'"),
            };
            Declare(name, new ShaderValue(default, texture));
            Declare(ValueId.PlacementOf(name), new ShaderValue(new Vector4(1, 1, 0, 0)));
            _declarations.Append($"uniform sampler2D {name}; uniform vec4 {name}_ST;\n");
            return;
        }
        Span<float> numbers = [0, 0, 0, kind == "color" ? 1 : 0];
        if (values.Length > (kind == "float" ? 1 : 4)) throw new FormatException($"'{name}' has too many numbers");
        for (var i = 0; i < values.Length; i++) numbers[i] = Number(values[i]);
        Declare(name, new ShaderValue(new Vector4(numbers)));
        _declarations.Append($"uniform {(kind == "float" ? "float" : "vec4")} {name};\n");

        void Declare(ValueId id, ShaderValue value)
        {
            if (!Properties.TryAdd(id, value)) throw new FormatException($"'{name}' is declared twice, perhaps by an included file");
        }
    }

    [GeneratedRegex(@"^(?://)?#line (\d+) 0$")]
    private static partial Regex NextLine();

    static int Whole(string text, int greatest) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number <= greatest
            ? number
            : throw new FormatException($"'{text}' isn't a whole number from 0 to {greatest}");

    static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"'{text}' isn't a number");

    static T Choice<T>(string text) where T : struct, Enum =>
        text.All(char.IsLetter) && Enum.TryParse<T>(text, true, out var value)
            ? value
            : throw new FormatException($"'{text}' isn't one of {string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant()}");
}
