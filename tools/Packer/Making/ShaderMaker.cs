using System.Text;
using System.Text.RegularExpressions;
using Engine.Drawing;

namespace Packer.Making;

/// <summary>
/// Puts the engine's GLSL functions into a shader that is downloaded, since a client that is older than the server has older ones, or lacks
/// some. The shader uses that client's variables alone.
/// </summary>
static partial class ShaderMaker
{
    public const string Ending = ".shader";

    static readonly string s_common = Common();

    /// <summary>Changes with the functions that are put in.</summary>
    public static string Version { get; } = Stamp.Digest(string.Concat(
        typeof(Shader).Assembly.GetManifestResourceNames()
            .Where(static name => name.EndsWith(".glsl", StringComparison.Ordinal)).Order().Select(Shader.ReadResource)));

    public static byte[] Make(string text)
    {
        text = text.ReplaceLineEndings("\n");
        var includes = Include().Matches(text).Select(static line => Included(line.Groups[1].Value));
        var functions = s_common + string.Concat(includes.Select(static code => $"\n#line 1 2\n{code}"));
        // The empty line is for a [blit], whose first line the client begins with code of its own.
        var whole = Stage().Replace(text, line => $"{line}\n\n{functions}\n#line {text.AsSpan(0, line.Index).Count('\n') + 2} 0");
        return Encoding.UTF8.GetBytes(Include().Replace(whole, static line => HeaderOf(Included(line.Groups[1].Value))));
    }

    /// <summary>The functions get other names, because the client has already put its own before the shader's code.</summary>
    static string Common()
    {
        var code = Shader.ReadResource("Common.glsl");
        var names = Function().Matches(code).Select(static function => function.Groups[1].Value).Distinct();
        return string.Concat(names.Select(static name => $"#define {name} Own{name}\n")) + "#line 1 1\n" + Variable().Replace(code, "");
    }

    static string Included(string name) => Shader.ReadResource(name + ".glsl");

    static string HeaderOf(string code) => string.Join('\n', HeaderLine().Matches(code).Select(static line => line.Groups[1].Value));

    [GeneratedRegex(@"^[ \t]*include[ \t]+(\w+).*$", RegexOptions.Multiline)]
    private static partial Regex Include();

    [GeneratedRegex("^//!(.*)$", RegexOptions.Multiline)]
    private static partial Regex HeaderLine();

    [GeneratedRegex(@"^[ \t]*\[(vertex|fragment|blit)\][ \t]*$", RegexOptions.Multiline)]
    private static partial Regex Stage();

    [GeneratedRegex(@"^\w+ (\w+)\(", RegexOptions.Multiline)]
    private static partial Regex Function();

    [GeneratedRegex(@"^(uniform|layout)\b.*$", RegexOptions.Multiline)]
    private static partial Regex Variable();
}
