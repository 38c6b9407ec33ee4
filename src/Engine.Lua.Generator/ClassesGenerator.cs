using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Engine.Lua.Generator;

/// <summary>
/// The source generator for [LuaClasses]. It gives each marked class an AddTo method, and writes a file for each listed type with one
/// wrapper for each member. A wrapper reads the arguments from the Lua stack and pushes the result.
/// </summary>
[Generator]
public sealed class ClassesGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var registries = context.SyntaxProvider.ForAttributeWithMetadataName(
            "Engine.Lua.LuaClassesAttribute",
            static (node, _) => node is ClassDeclarationSyntax,
            static (found, _) => (INamedTypeSymbol)found.TargetSymbol).Collect();
        context.RegisterSourceOutput(registries.Combine(context.CompilationProvider), static (output, found) =>
        {
            if (!found.Left.IsEmpty) new Output(output, found.Right).Write(found.Left);
        });
    }
}
