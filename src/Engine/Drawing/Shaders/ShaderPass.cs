using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;

namespace Engine.Drawing.Shaders;

/// <summary>A vertex and a fragment stage of a shader. A variant is compiled on first use for each combination of keywords.</summary>
sealed partial class ShaderPass(ShaderText text, ShaderText.Pass pass)
{
    /// <summary>Bit 0 of a variant means skinning; the keywords' bits follow in the order of the header.</summary>
    public const int Skinned = 1;

    static readonly ValueId s_mainTexture = "_MainTex";
    static string? s_common;

    readonly Dictionary<int, ShaderProgram> _variants = [];
    readonly Keyword[] _keywords = [.. text.Keywords.Select(Keyword.Parse)];

    public RenderState State => pass.State;

    /// <summary>A named pass is drawn only by a DrawFilter that asks for it.</summary>
    public string? Name => pass.Name;

    public ShaderProgram For(Material material, ValueSet? own, bool skinned, bool hasMainTexture)
    {
        var variant = skinned ? Skinned : 0;
        for (var i = 0; i < _keywords.Length; i++)
            if (_keywords[i].IsOn(own, material) || hasMainTexture && _keywords[i].Id == s_mainTexture) variant |= 2 << i;
        if (_variants.TryGetValue(variant, out var program) && program.IsAtHome) return program;
        program = Compile(variant);
        _variants[variant] = program;
        return program;
    }

    ShaderProgram Compile(int variant)
    {
        var number = Graphics.Gpu.CreateProgram(Source(variant, "VERTEX", pass.Vertex), Source(variant, "FRAGMENT", pass.Fragment),
            out var errors);
        if (errors == "") return new ShaderProgram(number, text.Properties);
        Log.Error("drawing",
            $"Shader '{text.Name}' doesn't compile, so its objects are magenta: {Place().Replace(errors.Trim(), m => PlaceInFile(m))}");
        if (text.Name == "Broken") throw new InvalidOperationException("The shader for broken shaders is broken itself");
        return Shader.Require("Broken").Passes[0].Compile(variant & Skinned);
    }

    string Source(int variant, string stage, ShaderText.Stage code)
    {
        var source = new StringBuilder("#version 330 core\n#define ").Append(stage).Append('\n');
        if ((variant & Skinned) != 0) source.Append("#define SKINNED\n");
        for (var i = 0; i < _keywords.Length; i++)
            if ((variant & 2 << i) != 0) source.Append("#define ").Append(_keywords[i].Symbol).Append('\n');
        source.Append(text.Declarations);
        // The second number of #line tells Common.glsl from the shader's own code in the driver's errors.
        source.Append("#line 1 1\n").Append(s_common ??= Shader.ReadResource("Common.glsl"));
        foreach (var include in text.Includes) source.Append("\n#line 1 2\n").Append(include);
        return source.Append($"\n#line {code.FirstLine} 0\n").Append(code.Code).Append('\n').ToString();
    }

    /// <summary>One keyword of the shader's header, and the symbol that its code sees while the keyword is on.</summary>
    readonly record struct Keyword(ValueId Id, string Symbol, bool AsksWhetherSet)
    {
        static readonly ShaderValue s_notSet = new(new Vector4(float.MinValue));

        /// <summary>"_Name?" is on while the value _Name is set to anything, and defines HAS_Name. Any other keyword is switched.</summary>
        public static Keyword Parse(string word) => word.EndsWith('?')
            ? new Keyword(new ValueId(word[..^1]), "HAS" + word[..^1], AsksWhetherSet: true)
            : new Keyword(ValueId.OfKeyword(word), word, AsksWhetherSet: false);

        public bool IsOn(ValueSet? own, Material material) => AsksWhetherSet
            ? ShaderProgram.Find(Id, own, material, s_notSet) != s_notSet
            : ShaderProgram.Find(Id, own, material).Float != 0;
    }

    public void Free()
    {
        foreach (var program in _variants.Values) program.Free();
        _variants.Clear();
    }

    string PlaceInFile(Match place)
    {
        var file = place.Groups["text"].Value switch { "0" => text.File, "1" => "Common.glsl", _ => "an included file" };
        return $"{file}:{place.Groups["line"].Value}";
    }

    /// <summary>Matches a location in a driver's error: 0:12(5), 0(12) or ERROR: 0:12.</summary>
    [GeneratedRegex(@"^(ERROR: )?(?<text>[012])(:(?<line>\d+)(\(\d+\))?|\((?<line>\d+)\))", RegexOptions.Multiline)]
    private static partial Regex Place();
}
