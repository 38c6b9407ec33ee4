using Engine.Lua.Generator;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Xunit;

namespace Engine.Lua.Tests;

public sealed class GeneratorTests
{
    static readonly MetadataReference[] s_references =
    [
        .. from path in ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
           where Path.GetFileName(path) is "System.Runtime.dll" or "System.Private.CoreLib.dll" or "Engine.Lua.dll" or "Engine.dll"
           select MetadataReference.CreateFromFile(path),
    ];

    [Theory]
    [InlineData("public static void Fill(System.Span<int> all) { }", "", "LUA001", "Listed.Fill(System.Span<int>)")]
    [InlineData("public unsafe int* Address;", "", "LUA001", "Listed.Address")]
    [InlineData("public void On(System.Action f) { } public void On(System.Action<int> f) { }", "", "LUA002",
        "On(Action) and On(Action<int>)")]
    [InlineData("public void Fade(float from, float to) { } public void Fade(float to, int ease) { }", "", "LUA002",
        "Fade(float, float) and Fade(float, int)")]
    [InlineData("public void Set(float value) { } public void Set(int value) { }", "", "", "")]
    [InlineData("public int Size;", "Only = \"Size Weight\"", "LUA003", "Weight")]
    [InlineData("public int Size; public static void Fill(System.Span<int> all) { }", "Except = \"Fill\"", "", "")]
    [InlineData("public T Get<T>() => default; internal void Fill(System.Span<int> all) { }", "", "", "")]
    public void What_cannot_pass_is_an_error_with_its_name(string members, string options, string id, string named)
    {
        var cancelled = TestContext.Current.CancellationToken;
        var compilation = CSharpCompilation.Create("listing",
            [CSharpSyntaxTree.ParseText($$"""
                public class Listed { {{members}} }
                [Engine.Lua.LuaClasses(typeof(Listed){{(options == "" ? "" : ", " + options)}})] static partial class Classes;
                """, cancellationToken: cancelled)],
            s_references,
            new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary, allowUnsafe: true));
        CSharpGeneratorDriver.Create(new ClassesGenerator()).RunGeneratorsAndUpdateCompilation(compilation, out var result,
            out var problems, cancelled);
        if (id == "")
        {
            Assert.Empty(problems);
            Assert.Empty(result.GetDiagnostics(cancelled).Where(d => d.Severity == DiagnosticSeverity.Error));
            return;
        }
        var problem = Assert.Single(problems);
        Assert.Equal(id, problem.Id);
        Assert.Contains(named, problem.GetMessage());
    }
}
