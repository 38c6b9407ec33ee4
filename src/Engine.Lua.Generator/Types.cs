using Microsoft.CodeAnalysis;

namespace Engine.Lua.Generator;

/// <summary>
/// Decides whether and how the types in member signatures can pass between Lua and C#. It collects the delegate and collection types,
/// because each needs a line in the shared file.
/// </summary>
sealed class Types
{
    static readonly HashSet<string> s_lists = ["List", "IList", "ICollection", "IEnumerable", "IReadOnlyList", "IReadOnlyCollection"];
    static readonly HashSet<string> s_dictionaries = ["Dictionary", "IDictionary", "IReadOnlyDictionary"];

    readonly Dictionary<ISymbol, bool> _known = new(SymbolEqualityComparer.Default);

    /// <summary>Both lists can grow while they are processed, because their types' signatures may add more.</summary>
    public List<INamedTypeSymbol> Delegates { get; } = [];
    public List<string> Collections { get; } = [];

    public static string Name(ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);

    public bool CanReturn(ITypeSymbol type) => type.SpecialType == SpecialType.System_Void || CanPass(type);

    public bool CanTake(IParameterSymbol parameter) => IsText(parameter.Type) || CanPass(parameter.Type);

    /// <summary>Whether the type is a read-only span of chars, which accepts a Lua string.</summary>
    static bool IsText(ITypeSymbol type) =>
        type is INamedTypeSymbol { Name: "ReadOnlySpan", TypeArguments.Length: 1 } span
            && span.TypeArguments[0].SpecialType == SpecialType.System_Char;

    bool CanPass(ITypeSymbol type)
    {
        if (_known.TryGetValue(type, out var can)) return can;
        _known[type] = true;                        // stops the recursion if a type occurs in its own signature
        can = LookAt(type);
        _known[type] = can;
        return can;
    }

    bool LookAt(ITypeSymbol type)
    {
        if (type.TypeKind is TypeKind.Pointer or TypeKind.FunctionPointer or TypeKind.TypeParameter) return false;
        if (type.IsRefLikeType || type.SpecialType == SpecialType.System_Decimal) return false;
        if (type is IArrayTypeSymbol array)
            return CanPass(array.ElementType)
                && (array.Rank > 1 || array.ElementType.SpecialType == SpecialType.System_Byte || Note("List", array.ElementType));
        if (type is not INamedTypeSymbol named) return true;
        if (IsDelegate(named))
        {
            var call = named.DelegateInvokeMethod!;
            if (!CanReturn(call.ReturnType) || !call.Parameters.All(p => CanPass(p.Type))) return false;
            Delegates.Add(named);
            return true;
        }
        if (!named.TypeArguments.All(CanPass)) return false;
        if (named.ContainingNamespace?.ToDisplayString() != "System.Collections.Generic") return true;
        if (s_lists.Contains(named.Name)) Note("List", named.TypeArguments[0]);
        if (s_dictionaries.Contains(named.Name)) Note("Dictionary", named.TypeArguments[0], named.TypeArguments[1]);
        return true;
    }

    bool Note(string kind, params ITypeSymbol[] arguments)
    {
        var line = $"Add{kind}<{string.Join(", ", arguments.Select(Name))}>";
        if (!Collections.Contains(line)) Collections.Add(line);
        return true;
    }

    /// <summary>Whether the type is an enum whose values scripts can tell from numbers.</summary>
    public static bool IsDistinct(ITypeSymbol type) => type.GetAttributes().Any(a => a.AttributeClass?.Name == "DistinctInLuaAttribute");

    public static bool IsDelegate(ITypeSymbol type) => type.TypeKind == TypeKind.Delegate;

    // ---- code generation

    public static string Get(ITypeSymbol type, int index, string from = "s")
    {
        if (IsText(type)) return $"{from}.Get<string>({index})";
        return type.OriginalDefinition.SpecialType == SpecialType.System_Nullable_T
            ? $"{from}.GetOrNull<{Name(((INamedTypeSymbol)type).TypeArguments[0])}>({index})"
            : $"{from}.Get<{Name(type)}>({index})";
    }

    /// <summary>The test whether the value on the stack is a T. "Reads" and "Cuts" are wider tests.</summary>
    public static string Is(ITypeSymbol type, int index, string test = "Is")
    {
        if (IsText(type)) return $"s.{test}<string>({index})";
        return type.OriginalDefinition.SpecialType == SpecialType.System_Nullable_T
            ? $"(s.IsNil({index}) || s.{test}<{Name(((INamedTypeSymbol)type).TypeArguments[0])}>({index}))"
            : $"s.{test}<{Name(type)}>({index})";
    }

    public static string Push(ITypeSymbol type, string value) =>
        type.OriginalDefinition.SpecialType == SpecialType.System_Nullable_T ? $"s.PushOrNull({value})" : $"s.Push({value})";

    /// <summary>The type's Lua kind. Types that scripts can't distinguish have the same kind.</summary>
    public static string Kind(ITypeSymbol type)
    {
        if (IsText(type)) return "string";
        if (type is IArrayTypeSymbol { ElementType.SpecialType: SpecialType.System_Byte }) return "bytes";
        if (IsDelegate(type) || type.Name == "LuaFunction") return "function";
        if (type.TypeKind == TypeKind.Enum) return IsDistinct(type) ? Name(type) : "whole";
        return type.SpecialType switch
        {
            SpecialType.System_Int32 => "int",
            SpecialType.System_SByte or SpecialType.System_Byte => "whole",
            SpecialType.System_Int16 or SpecialType.System_UInt16 => "whole",
            SpecialType.System_Int64 or SpecialType.System_UInt64 or SpecialType.System_UInt32 => "whole",
            SpecialType.System_Single or SpecialType.System_Double or SpecialType.System_Decimal => "number",
            SpecialType.System_String or SpecialType.System_Char => "string",
            _ => Name(type),
        };
    }

    /// <summary>What a script passes for the type, as error messages name it.</summary>
    public static string Wanted(ITypeSymbol type)
    {
        if (Kind(type) is "string" or "bytes") return "string";
        if (Kind(type) == "function") return "function";
        if (type.SpecialType == SpecialType.System_Object) return "value";
        return type is IArrayTypeSymbol || s_lists.Contains(type.Name) || s_dictionaries.Contains(type.Name) ? "table" : type.Name;
    }

    /// <summary>Ranks types of the same kind: the one with the wider range or the greater precision ranks higher.</summary>
    public static int Rank(ITypeSymbol type) => type.SpecialType switch
    {
        SpecialType.System_Int64 or SpecialType.System_Double or SpecialType.System_String => 9,
        SpecialType.System_UInt64 => 8,
        SpecialType.System_Single => 7,
        SpecialType.System_UInt32 => 6,
        SpecialType.System_Int16 or SpecialType.System_UInt16 => 5,
        SpecialType.System_SByte or SpecialType.System_Byte => 4,
        SpecialType.System_Char => 3,
        _ when type.Name == "LuaFunction" => 9,
        _ when type is IArrayTypeSymbol or { IsRefLikeType: true } => 8,
        _ => 1,
    };

    /// <summary>
    /// How many values the type accepts. Narrower overloads are tried first: int before long before double, and Button before object.
    /// </summary>
    public static int Breadth(ITypeSymbol type)
    {
        if (type.SpecialType == SpecialType.System_Object) return 1000;
        if (Kind(type) is "whole" or "bytes") return 2;
        if (Kind(type) == "number") return 3;
        if (type.TypeKind == TypeKind.Interface) return 900;
        if (type.TypeKind != TypeKind.Class || type.SpecialType == SpecialType.System_String) return 1;
        var depth = 0;
        for (var at = type.BaseType; at != null; at = at.BaseType) depth++;
        return 500 - depth;
    }
}
