using System.Text;
using Microsoft.CodeAnalysis;

namespace Engine.Lua.Generator;

/// <summary>Generates the wrapper functions through which scripts use one type.</summary>
sealed class ClassWriter
{
    static readonly Dictionary<string, (string Event, string Call)> s_operators = new()
    {
        ["op_Addition"] = ("__add", "{0} + {1}"),
        ["op_Subtraction"] = ("__sub", "{0} - {1}"),
        ["op_Multiply"] = ("__mul", "{0} * {1}"),
        ["op_Division"] = ("__div", "{0} / {1}"),
        ["op_Modulus"] = ("__mod", "{0} % {1}"),
        ["op_UnaryNegation"] = ("__unm", "-{0}"),
        ["op_Equality"] = ("__eq", "{0} == {1}"),
        ["op_LessThan"] = ("__lt", "{0} < {1}"),
        ["op_LessThanOrEqual"] = ("__le", "{0} <= {1}"),
    };

    readonly Listing _listing;
    readonly INamedTypeSymbol _type;
    readonly ILookup<ISymbol, Listing> _listings;
    readonly Types _types;
    readonly System.Action<Diagnostic> _report;
    readonly string _name, _this;
    readonly StringBuilder _fill = new(), _functions = new();

    public ClassWriter(Listing listing, ILookup<ISymbol, Listing> listings, Types types, System.Action<Diagnostic> report)
    {
        _listing = listing;
        _listings = listings;
        _type = listing.Type;
        _types = types;
        _report = report;
        _name = Types.Name(_type);
        _this = _type.IsValueType ? $"s.ThisStruct<{_name}>()" : $"s.This<{_name}>()";
    }

    public string Write(string className)
    {
        // An interface has no base class to look members up in, so include those of the interfaces that it extends.
        var members = _type.TypeKind == TypeKind.Interface
            ? _type.AllInterfaces.Prepend(_type).SelectMany(t => t.GetMembers())
            : _type.GetMembers();
        var shown = members.Where(IsShown).ToList();
        if (_listing.Missing(name => _type.GetMembers(name).Length > 0) is { } missing)
            _report(Diagnostic.Create(Problems.NoSuchMember, _listing.Place, _type.ToDisplayString(), missing));

        foreach (var member in shown)
        {
            if (member is IFieldSymbol field) WriteValue(field, field.Type, !field.IsConst && !field.IsReadOnly);
            if (member is IPropertySymbol { IsIndexer: false } property)
                WriteValue(property, property.Type,
                    property.SetMethod is { IsInitOnly: false, DeclaredAccessibility: Accessibility.Public },
                    property.GetMethod is { DeclaredAccessibility: Accessibility.Public });
        }
        WriteIndexers(shown.OfType<IPropertySymbol>().Where(p => p.IsIndexer).ToList());
        foreach (var group in shown.OfType<IMethodSymbol>().GroupBy(m => (m.Name, m.IsStatic))) WriteMethods([.. group]);

        return $$"""
            [System.Diagnostics.StackTraceHidden]
            internal static unsafe class {{className}}
            {
                internal static void _Fill(LuaClass c)
                {
            {{_fill}}    }

            {{_functions}}}

            """;
    }

    bool IsShown(ISymbol member)
    {
        if (member.DeclaredAccessibility != Accessibility.Public || member.IsOverride && member.Name != "ToString") return false;
        if (member.GetAttributes().Any(a => a.AttributeClass?.Name == "ObsoleteAttribute")) return false;
        if (member is not IMethodSymbol method) return _listing.Shows(member.Name) || member is IPropertySymbol { IsIndexer: true };
        return method.MethodKind switch
        {
            MethodKind.Ordinary => !method.IsGenericMethod && method.CanBeReferencedByName
                && method.Name is not ("Equals" or "GetHashCode" or "Deconstruct") && _listing.Shows(method.Name),
            MethodKind.Constructor => !_type.IsAbstract && !_listing.IsHidden && !IsComponent(_type),
            MethodKind.UserDefinedOperator => s_operators.ContainsKey(method.Name) && (_type.IsValueType || method.Name != "op_Equality"),
            _ => false,
        };
    }

    /// <summary>Whether the type is a component. Components get no constructor wrapper, because only SceneObject may create them.</summary>
    static bool IsComponent(INamedTypeSymbol type)
    {
        for (var at = type; at != null; at = at.BaseType)
            if (at.ToDisplayString() == "Engine.Objects.Component") return true;
        return false;
    }

    void WriteValue(ISymbol member, ITypeSymbol type, bool canSet, bool canGet = true)
    {
        if (!_types.CanReturn(type))
        {
            Refuse(member, type);
            return;
        }
        var target = member.IsStatic ? _name : _this;
        var get = "null";
        var set = "null";
        if (canGet)
        {
            get = $"&{member.Name}_get";
            AddFunction($"{member.Name}_get", $"return {Types.Push(type, $"{target}.@{member.Name}")};");
        }
        if (canSet)
        {
            set = $"&{member.Name}_set";
            AddFunction($"{member.Name}_set", $"{target}.@{member.Name} = {Types.Get(type, 3)}; return 0;");
        }
        AddLine(member.IsStatic ? "StaticProperty" : "Property", member.Name, $"{get}, {set}");
    }

    void WriteIndexers(List<IPropertySymbol> indexers)
    {
        var get = new StringBuilder();
        var set = new StringBuilder();
        // A number is an index if there is one.
        foreach (var indexer in indexers.OrderBy(i => Types.Kind(i.Parameters[0].Type) == "string"))
        {
            if (indexer.Parameters.Length != 1 || !_types.CanTake(indexer.Parameters[0]) || !_types.CanReturn(indexer.Type))
            {
                Refuse(indexer, indexer.Type);
                continue;
            }
            var key = indexer.Parameters[0].Type;
            var item = $"{_this}[{Types.Get(key, 2)}]";
            if (indexer.GetMethod != null) get.Append($"if ({Types.Is(key, 2, "Cuts")}) return {Types.Push(indexer.Type, item)}; ");
            if (indexer.SetMethod != null)
                set.Append($"if ({Types.Is(key, 2, "Cuts")}) {{ {item} = {Types.Get(indexer.Type, 3)}; return 0; }} ");
        }
        if (get.Length + set.Length == 0) return;
        AddFunction("_item_get", $"{get}return 0;");
        AddFunction("_item_set", $"{set}throw s.NoOverload(\"\");");
        var hasTextKeys = indexers.Any(i => i.Parameters[0].Type.SpecialType is SpecialType.System_String or SpecialType.System_Object);
        _fill.AppendLine($"        c.Item(&_item_get, &_item_set, {(hasTextKeys ? "true" : "false")});");
        if (_type.GetMembers("Count").Any(m => m is IPropertySymbol && IsShown(m))) AddLine("Operator", "__len", "&Count_get");
    }

    /// <summary>Writes one function for all methods of a name, inherited ones included. It chooses among them by its arguments.</summary>
    void WriteMethods(List<IMethodSymbol> methods)
    {
        var first = methods[0];
        var isStatic = first.IsStatic || first.MethodKind == MethodKind.Constructor;
        var firstArgument = isStatic ? 1 : 2;
        var overloads = Wrappable(methods, firstArgument);
        if (overloads.Count == 0) return;
        ReportMistakable(first, overloads);
        var name = first.MethodKind switch
        {
            MethodKind.Constructor => "_New",
            MethodKind.UserDefinedOperator => first.Name,
            _ => first.Name + (isStatic ? "_static" : "_"),
        };
        var inherited = first.MethodKind == MethodKind.Constructor ? [] : Inherited(first, overloads, firstArgument);
        WriteFunction(name, Distinct(first, overloads), inherited, isEquality: first.Name == "op_Equality");

        var call = $"&{name}{Needs([.. overloads, .. inherited], firstArgument)}";
        if (first.MethodKind == MethodKind.Constructor) _fill.AppendLine($"        c.New({call});");
        else if (first.MethodKind == MethodKind.UserDefinedOperator) AddLine("Operator", s_operators[first.Name].Event, $"&{name}");
        else AddLine(isStatic ? "Static" : "Method", first.Name, call);
    }

    /// <summary>
    /// What the arguments from the Lua stack's first on must be, for the error if C# fails at a nil. An argument for which one of the
    /// overloads takes nil is left empty.
    /// </summary>
    static string Needs(List<Overload> overloads, int firstArgument)
    {
        var all = overloads.ConvertAll(o => o.Needs);
        var needs = Enumerable.Range(0, all.Max(n => n.Count))
            .Select(i => all.Where(n => n.Count > i && n[i] != null).Select(n => n[i]!).Distinct().ToList())
            .Select(names => names.Contains("") ? "" : string.Join(" or ", names)).ToList();
        return needs.All(need => need == "") ? "" : $", \"{new string(',', firstArgument - 1)}{string.Join(",", needs)}\"";
    }

    /// <summary>The methods whose parameters and result Lua can pass. The others are reported.</summary>
    List<Overload> Wrappable(List<IMethodSymbol> methods, int firstArgument)
    {
        var overloads = new List<Overload>();
        foreach (var method in methods)
        {
            if (Impassable(method) is { } type) Refuse(method, type);
            else overloads.Add(new Overload(method, Call(method), firstArgument));
        }
        return overloads;
    }

    /// <summary>The first type in a method's signature that can't pass between Lua and C#.</summary>
    ITypeSymbol? Impassable(IMethodSymbol method)
    {
        if (method.Parameters.FirstOrDefault(p => !_types.CanTake(p)) is { } parameter) return parameter.Type;
        return _types.CanReturn(method.ReturnType) ? null : method.ReturnType;
    }

    /// <summary>Reports the first pair of which a script's call could mean either.</summary>
    void ReportMistakable(IMethodSymbol first, List<Overload> overloads)
    {
        if (_listing.HasOnly && !first.CanBeReferencedByName) return;
        foreach (var overload in overloads)
        {
            if (overloads.FirstOrDefault(overload.IsMistakenFor) is not { } other) continue;
            ReportAlike(first, overload, other);
            return;
        }
    }

    /// <summary>Of the overloads whose arguments look alike to Lua, the best of each kind. Two equally good ones are reported.</summary>
    List<Overload> Distinct(IMethodSymbol first, List<Overload> overloads)
    {
        var chosen = new List<Overload>();
        foreach (var alike in overloads.GroupBy(o => o.Kinds))
        {
            var best = alike.OrderByDescending(o => o.Rank).ToList();
            if (best.Count > 1 && best[0].Rank == best[1].Rank) ReportAlike(first, best[0], best[1]);
            chosen.Add(best[0]);
        }
        return chosen;
    }

    /// <summary>The overloads that the base classes have besides, the nearest class's first.</summary>
    List<Overload> Inherited(IMethodSymbol first, List<Overload> own, int firstArgument)
    {
        var found = new List<Overload>();
        for (var parent = _type.BaseType; parent is { SpecialType: SpecialType.None }; parent = parent.BaseType)
        {
            if (_listings[parent].FirstOrDefault()?.Shows(first.Name) == false) continue;
            var methods = parent.GetMembers(first.Name).OfType<IMethodSymbol>()
                .Where(m => m.IsStatic == first.IsStatic && IsShown(m) && Impassable(m) == null)
                .Select(m => new Overload(m, Call(m), firstArgument));
            var nearer = own.Concat(found).Select(o => o.Kinds).ToList();
            found.AddRange(Distinct(first, [.. methods]).Where(o => !nearer.Contains(o.Kinds)).OrderBy(o => o.Breadth));
        }
        return found;
    }

    void ReportAlike(IMethodSymbol first, Overload one, Overload other) =>
        _report(Diagnostic.Create(Problems.Alike, Place(first), _type.ToDisplayString(), one.Signature, other.Signature));

    void WriteFunction(string name, List<Overload> own, List<Overload> inherited, bool isEquality)
    {
        if (own.Count + inherited.Count == 1 && !isEquality)
        {
            AddFunction(name, own[0].Body());
            return;
        }
        // As in C#, an inherited overload counts only if none of the class's own fits.
        var ordered = own.OrderBy(o => o.Breadth).Concat(inherited).ToList();
        var end = $"throw s.NoOverload(\"{string.Join(", ", own.Concat(inherited).Select(o => o.Signature))}\");";
        // Scripts may leave arguments out where a class has only one method of a name, whatever it inherits.
        if (own.Count == 1) end = own[0].Body();
        // Lua calls __eq for any two objects, so == must return false rather than fail when no overload matches.
        if (isEquality) end = "return s.Push(false);";
        // If no overload fits as it is, a number may stand for a text, and after that a number with a fraction for a whole one.
        if (ordered.Any(o => o.TakesWhole))
        {
            AddFunction($"{name}Cut", Choose(ordered.Where(o => o.TakesWhole), o => o.Condition(ordered, "Cuts")) + end);
            end = $"return {name}Cut(s);";
        }
        if (ordered.Any(o => o.TakesText))
        {
            AddFunction($"{name}Text", Choose(ordered.Where(o => o.TakesText), o => o.Condition(ordered, "Reads")) + end);
            end = $"return {name}Text(s);";
        }
        AddFunction(name, Choose(ordered, o => o.Condition(ordered)) + end);
    }

    static string Choose(IEnumerable<Overload> overloads, System.Func<Overload, string> condition) =>
        string.Concat(overloads.Select(o => $"if ({condition(o)}) {{ {o.Body()} }} "));

    string Call(IMethodSymbol method) => method.MethodKind switch
    {
        MethodKind.Constructor => $"new {_name}({{0}})",
        MethodKind.UserDefinedOperator => s_operators[method.Name].Call,
        _ => $"{(method.IsStatic ? _name : _this)}.@{method.Name}({{0}})",
    };

    void AddLine(string kind, string name, string functions) => _fill.AppendLine($"        c.{kind}(\"{name}\", {functions});");

    void AddFunction(string name, string body) => _functions.AppendLine($"    static int {name}(LuaStack s) {{ {body} }}");

    /// <summary>
    /// Reports a member that can't be wrapped. It stays silent for unlisted base classes, and for
    /// constructors and operators when Only is used.
    /// </summary>
    void Refuse(ISymbol member, ITypeSymbol type)
    {
        if (_listing.IsHidden || _listing.HasOnly && !member.CanBeReferencedByName) return;
        _report(Diagnostic.Create(Problems.CantPass, Place(member), member.ToDisplayString(), type.ToDisplayString()));
    }

    Location? Place(ISymbol member) => member.Locations.FirstOrDefault(l => l.IsInSource) ?? _listing.Place;
}
