using Microsoft.CodeAnalysis;

namespace Engine.Lua.Generator;

/// <summary>One type listed in a [LuaClasses] attribute, with that attribute's options.</summary>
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

    /// <summary>A base class that is not listed itself, but whose members a listed class inherits.</summary>
    public Listing(INamedTypeSymbol parent)
    {
        Type = parent;
        IsHidden = true;
        _only = [];
        _except = [];
    }

    public INamedTypeSymbol Type { get; }
    public Location? Place { get; }
    public string? Under { get; }
    public bool IsHidden { get; }

    /// <summary>The name that scripts use. A nested type is prefixed with its outer type.</summary>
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

    static string? Option(AttributeData attribute, string name) =>
        attribute.NamedArguments.FirstOrDefault(a => a.Key == name).Value.Value as string;

    static string[] Names(AttributeData attribute, string name) =>
        Option(attribute, name)?.Split([' '], StringSplitOptions.RemoveEmptyEntries) ?? [];
}
