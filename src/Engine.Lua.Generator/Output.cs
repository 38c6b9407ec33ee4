using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Engine.Lua.Generator;

/// <summary>
/// Writes all generated files of one compilation. Each type's wrappers are written once, however often it is listed or inherited.
/// </summary>
sealed class Output(SourceProductionContext context, Compilation compilation)
{
    readonly Dictionary<ISymbol, string> _written = new(SymbolEqualityComparer.Default);
    readonly HashSet<string> _names = [];
    readonly Types _types = new();
    ILookup<ISymbol, Listing> _listings = null!;
    readonly string _space = $"{compilation.AssemblyName}.LuaWrappers";

    public void Write(IEnumerable<INamedTypeSymbol> registries)
    {
        var all = registries.Distinct<INamedTypeSymbol>(SymbolEqualityComparer.Default)
            .Select(r => (Registry: r, Listings: Read(r))).ToList();
        _listings = all.SelectMany(r => r.Listings).ToLookup(l => (ISymbol)l.Type, SymbolEqualityComparer.Default);
        // Write listed types first, so that one which is also a base class is written with its own options.
        foreach (var listing in all.SelectMany(r => r.Listings)) WriteType(listing);
        foreach (var (registry, listings) in all) WriteRegistry(registry, listings);
        WriteShared();
    }

    static List<Listing> Read(INamedTypeSymbol registry) =>
    [
        .. from attribute in registry.GetAttributes()
           where attribute.AttributeClass?.Name == "LuaClassesAttribute"
           from type in attribute.ConstructorArguments[0].Values
           where type.Value is INamedTypeSymbol
           select new Listing((INamedTypeSymbol)type.Value!, attribute),
    ];

    void WriteType(Listing listing)
    {
        if (Types.IsDelegate(listing.Type) || listing.Type.TypeKind == TypeKind.Enum)
        {
            _types.CanReturn(listing.Type);
            return;
        }
        if (_written.ContainsKey(listing.Type)) return;
        var name = listing.Type.Name;
        for (var n = 2; !_names.Add(name); n++) name = listing.Type.Name + n;
        _written[listing.Type] = name;
        Add(name, new ClassWriter(listing, _listings, _types, context.ReportDiagnostic).Write(name));
    }

    void WriteRegistry(INamedTypeSymbol registry, List<Listing> listings)
    {
        var lines = new StringBuilder();
        var added = new HashSet<ISymbol>(listings.Select(l => l.Type), SymbolEqualityComparer.Default);
        foreach (var listing in listings.OrderBy(l => l.Path.Count(c => c == '.')))
        {
            var type = listing.Type;
            if (Types.IsDelegate(type)) continue;
            for (var parent = type.BaseType; parent is { SpecialType: SpecialType.None }; parent = parent.BaseType)
            {
                if (!added.Add(parent)) continue;
                WriteType(new Listing(parent));
                lines.AppendLine($"        classes.Add(typeof({Types.Name(parent)}), null, &global::{_space}.{_written[parent]}._Fill);");
            }
            var fill = type.TypeKind == TypeKind.Enum ? "null" : $"&global::{_space}.{_written[type]}._Fill";
            var add = $"classes.Add(typeof({Types.Name(type)}), \"{listing.Path}\", {fill})";
            string? kind = null;
            if (type.TypeKind == TypeKind.Struct) kind = "AddStruct";
            else if (Types.IsDistinct(type)) kind = "AddDistinct";
            lines.AppendLine(kind == null ? $"        {add};" : $"        classes.{kind}<{Types.Name(type)}>({add});");
        }
        var space = registry.ContainingNamespace.IsGlobalNamespace ? "" : $"namespace {registry.ContainingNamespace.ToDisplayString()};";
        Add($"{registry.Name}.Registry", $$"""
            {{space}}

            static unsafe partial class {{registry.Name}}
            {
                /// <summary>Shows the listed types to the scripts of an environment.</summary>
                public static void AddTo(LuaEnv env)
                {
                    var classes = env.Classes;
                    global::{{_space}}._Shared.AddTo(classes);
            {{lines}}    }
            }
            """, isInSpace: false);
    }

    /// <summary>Writes the shared file: delegate conversions in both directions, and collection types.</summary>
    void WriteShared()
    {
        var lines = new StringBuilder();
        var functions = new StringBuilder();
        for (var i = 0; i < _types.Delegates.Count; i++)
        {
            var type = _types.Delegates[i];
            var name = Types.Name(type);
            var call = type.DelegateInvokeMethod!;
            lines.AppendLine($"        classes.AddDelegate<{name}>(static f => f.From{i}, &To{i});");
            functions.AppendLine($"    static int To{i}(LuaStack s) {{ {new Overload(call, $"s.This<{name}>()({{0}})", 2).Body()} }}");
            functions.AppendLine(FromLua(call, $"From{i}"));
        }
        foreach (var collection in _types.Collections) lines.AppendLine($"        classes.{collection}();");
        Add("_Shared", $$"""
            [System.Diagnostics.StackTraceHidden]
            internal static unsafe class _Shared
            {
                internal static void AddTo(ClassTable classes)
                {
            {{lines}}    }

            {{functions}}}
            """);
    }

    /// <summary>
    /// Generates an extension method on LuaFunction that calls it. A delegate bound to that method has the LuaFunction as its Target.
    /// </summary>
    static string FromLua(IMethodSymbol call, string name)
    {
        var body = new StringBuilder();
        var results = call.ReturnsVoid ? 0 : 1;
        var after = new StringBuilder();
        var parameters = new List<string> { "this LuaFunction f" };
        foreach (var parameter in call.Parameters)
        {
            var local = $"p{parameters.Count}";
            var kind = parameter.RefKind switch
            {
                RefKind.None => "",
                RefKind.Out => "out ",
                RefKind.Ref => "ref ",
                RefKind.In => "in ",
                _ => "ref readonly ",
            };
            parameters.Add($"{kind}{Types.Name(parameter.Type)} {local}");
            if (parameter.RefKind == RefKind.Out) body.Append($"{local} = default; ");
            if (parameter.RefKind is RefKind.Out or RefKind.Ref)
                after.Append($"{local} = {Types.Get(parameter.Type, ++results, "call")}; ");
        }
        body.Append(call.ReturnsVoid ? "if (!f.CanBeUsed()) return; " : "if (!f.CanBeUsed()) return default; ");
        body.Append("using var call = new LuaCall(f); ");
        for (var i = 0; i < call.Parameters.Length; i++)
            if (call.Parameters[i].RefKind != RefKind.Out) body.Append($"call.Push(p{i + 1}); ");
        body.Append($"call.Run({results}); {after}");
        if (!call.ReturnsVoid) body.Append($"return {Types.Get(call.ReturnType, 1, "call")}; ");
        return $"    static {Types.Name(call.ReturnType)} {name}({string.Join(", ", parameters)}) {{ {body}}}";
    }

    void Add(string name, string text, bool isInSpace = true) => context.AddSource($"{name}.g.cs", SourceText.From($"""
        // <auto-generated/>
        #nullable disable
        #pragma warning disable
        using Engine.Lua;
        {(isInSpace ? $"namespace {_space};" : "")}

        {text}
        """, Encoding.UTF8));
}
