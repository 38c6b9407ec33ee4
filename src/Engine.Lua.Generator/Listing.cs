using System;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Engine.Lua.Generator;

/// <summary>One type of a [LuaClasses], with the options that stand there.</summary>
sealed class Listing
{
    readonly string[] _only, _except;

    public Listing(INamedTypeSymbol type, AttributeData attribute)
    {
        Type = type;
        Place = attribute.ApplicationSyntaxReference?.GetSyntax().GetLocation();
        Under = Option(attribute, "Under");
        _only = Names(attribute, "Only");
        _except = Names(attribute, "Except");
    }

    /// <summary>A class that isn't listed, but lends its members to one that is.</summary>
    public Listing(INamedTypeSymbol parent)
    {
        Type = parent;
        IsHidden = true;
        _only = _except = [];
    }

    public INamedTypeSymbol Type { get; }
    public Location? Place { get; }
    public string? Under { get; }
    public bool IsHidden { get; }

    /// <summary>The name for scripts. A type inside another stands below it.</summary>
    public string Path
    {
        get
        {
            var path = Type.Name;
            for (var outer = Type.ContainingType; outer != null; outer = outer.ContainingType) path = $"{outer.Name}.{path}";
            return Under == null ? path : $"{Under}.{path}";
        }
    }

    public bool HasOnly => _only.Length > 0;

    public bool Shows(string member) => (_only.Length == 0 || _only.Contains(member)) && !_except.Contains(member);

    public string? Missing(Func<string, bool> exists) => _only.Concat(_except).FirstOrDefault(name => !exists(name));

    static string? Option(AttributeData attribute, string name) => attribute.NamedArguments.FirstOrDefault(a => a.Key == name).Value.Value as string;

    static string[] Names(AttributeData attribute, string name) =>
        Option(attribute, name)?.Split([' '], StringSplitOptions.RemoveEmptyEntries) ?? [];
}
