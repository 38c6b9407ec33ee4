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
        var lines = text.ReplaceLineEndings("\n").Split('\n');
        var functions = s_common + string.Concat(lines.Select(static line => Include().Match(line)).Where(static include => include.Success)
            .Select(static include => $"\n#line 1 2\n{Included(include)}"));
        // #line lets the client tell a mistake's line as its author counts.
        for (var i = 0; i < lines.Length; i++)
        {
            var include = Include().Match(lines[i]);
            if (include.Success)
            {
                var header = HeaderLine().Matches(Included(include)).Select(static line => line.Groups[1].Value);
                lines[i] = string.Join($"\n//#line {i + 1} 0\n", header);
            }
            // The empty line is for a [blit], whose first line the client begins with code of its own.
            else if (Stage().IsMatch(lines[i])) lines[i] += $"\n\n{functions}\n#line {i + 2} 0";
        }
        return Encoding.UTF8.GetBytes(string.Join('\n', lines));
    }

    /// <summary>The functions get other names, because the client has already put its own before the shader's code.</summary>
    static string Common()
    {
        var code = Shader.ReadResource("Common.glsl");
        var names = Function().Matches(code).Select(static function => function.Groups[1].Value).Distinct();
        return string.Concat(names.Select(static name => $"#define {name} Own{name}\n")) + "#line 1 1\n" + Variable().Replace(code, "");
    }

    static string Included(Match include) => Shader.ReadResource(include.Groups[1].Value + ".glsl");

    [GeneratedRegex(@"^\s*include\s+(\w+)")]
    private static partial Regex Include();

    [GeneratedRegex("^//!(.*)$", RegexOptions.Multiline)]
    private static partial Regex HeaderLine();

    [GeneratedRegex(@"^\s*\[(vertex|fragment|blit)\]\s*$")]
    private static partial Regex Stage();

    [GeneratedRegex(@"^\w+ (\w+)\(", RegexOptions.Multiline)]
    private static partial Regex Function();

    [GeneratedRegex(@"^(uniform|layout)\b.*$", RegexOptions.Multiline)]
    private static partial Regex Variable();
}
