using System.Globalization;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Engine.Lua.Generator;

/// <summary>One overload of a member: its parameters, the Lua stack index of the first one, and the C# call.</summary>
sealed class Overload
{
    readonly IMethodSymbol _method;
    readonly string _call;
    readonly int _first;
    readonly IParameterSymbol[] _given;

    /// <summary>The call is a format string: {0} is the argument list or, for operators, {0} and {1} are the operands.</summary>
    public Overload(IMethodSymbol method, string call, int first)
    {
        _method = method;
        _call = call;
        _first = first;
        _given = method.Parameters.Where(p => p.RefKind != RefKind.Out).ToArray();
    }

    bool IsOperator => _method.MethodKind == MethodKind.UserDefinedOperator;

    bool TakesRest => _given.Length > 0 && _given[_given.Length - 1].IsParams;

    /// <summary>The Lua kinds of the parameters. Scripts can't distinguish overloads with the same kinds.</summary>
    public string Kinds => string.Join(",", _given.Select(p => Types.Kind(p.Type)));

    /// <summary>
    /// Whether the two differ only in which numbers are whole, and mean different things by them, as the parameters' names tell. A script
    /// can't choose between them, because it writes 1 for 1.0.
    /// </summary>
    public bool IsMistakenFor(Overload other) =>
        Kinds != other.Kinds && _given.Select(p => NumberOr(p)).SequenceEqual(other._given.Select(p => NumberOr(p))) &&
        !_given.Select(p => p.Name).SequenceEqual(other._given.Select(p => p.Name));

    static string NumberOr(IParameterSymbol parameter) =>
        Types.Kind(parameter.Type) is "int" or "whole" ? "number" : Types.Kind(parameter.Type);

    /// <summary>Whether a number could stand for a text.</summary>
    public bool TakesText => !IsOperator && _given.Any(p => !p.IsParams && Types.Kind(p.Type) is "string" or "bytes");

    /// <summary>Whether a number with a fraction could stand for a whole one.</summary>
    public bool TakesWhole => !IsOperator && _given.Any(p => !p.IsParams && Types.Kind(p.Type) is "int" or "whole");

    /// <summary>
    /// What a script must pass for each parameter: empty where nil will do, and null where the conversion itself refuses nil.
    /// </summary>
    public IReadOnlyList<string?> Needs => [.. _given.Select(p =>
    {
        if (p.Type.IsValueType) return null;
        return p.IsOptional || p.IsParams || p.NullableAnnotation != NullableAnnotation.NotAnnotated ? "" : Types.Wanted(p.Type);
    })];

    public int Rank => _given.Sum(p => Types.Rank(p.Type));

    public int Breadth => _given.Sum(p => Types.Breadth(p.Type)) + (TakesRest ? 10_000 : 0);

    public string Signature
    {
        get
        {
            var name = _method.MethodKind switch
            {
                MethodKind.Constructor => _method.ContainingType.Name,
                MethodKind.UserDefinedOperator => "",
                _ => _method.Name,
            };
            return $"{name}({string.Join(", ", _given.Select(p => p.Type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat)))})";
        }
    }

    /// <summary>Generates the condition that selects this overload, among all, for the values on the stack.</summary>
    public string Condition(List<Overload> all, string with = "Is")
    {
        var tests = new List<string>();
        var required = _given.Count(p => !p.IsOptional && !p.IsParams);
        if (!IsOperator)
        {
            if (TakesRest) tests.Add($"s.Count >= {_first - 1 + required}");
            else if (required == _given.Length) tests.Add($"s.Count == {_first - 1 + required}");
            else tests.Add($"s.Count is >= {_first - 1 + required} and <= {_first - 1 + _given.Length}");
        }
        for (var i = 0; i < _given.Length; i++)
        {
            if (_given[i].IsParams) continue;
            string test;
            if (with != "Is") test = Types.Is(_given[i].Type, _first + i, with);
            else if (all.Any(other => TakesBytesFor(other, i))) test = $"s.IsText({_first + i})";
            else test = Types.Is(_given[i].Type, _first + i);
            tests.Add(_given[i].IsOptional ? $"(s.IsNil({_first + i}) || {test})" : test);
        }
        return tests.Count == 0 ? "true" : string.Join(" && ", tests);
    }

    /// <summary>Whether the other overload takes bytes where this one takes a string, and is otherwise the same.</summary>
    bool TakesBytesFor(Overload other, int i) =>
        Types.Kind(_given[i].Type) == "string" && other.Kinds.Replace("bytes", "string") == Kinds.Replace("bytes", "string")
            && Types.Kind(other._given[i].Type) == "bytes";

    /// <summary>Generates the wrapper's body. It pushes the return value, then the out and ref values, and returns their count.</summary>
    public string Body()
    {
        var before = new StringBuilder();
        var after = new StringBuilder();
        var arguments = new List<string>();
        var index = _first;
        var extra = 0;
        foreach (var parameter in _method.Parameters)
        {
            var local = $"p{arguments.Count}";
            switch (parameter.RefKind)
            {
                case RefKind.Out:
                    arguments.Add($"out var {local}");
                    break;
                case RefKind.Ref:
                    before.Append($"var {local} = {Argument(parameter, index++)}; ");
                    arguments.Add($"ref {local}");
                    break;
                default:
                    arguments.Add(Argument(parameter, index++));
                    continue;
            }
            after.Append($"{Types.Push(parameter.Type, local)}; ");
            extra++;
        }
        var call = IsOperator
            ? string.Format(CultureInfo.InvariantCulture, _call, arguments.Cast<object>().ToArray())
            : _call.Replace("{0}", string.Join(", ", arguments));
        if (_method.ReturnsVoid && _method.MethodKind != MethodKind.Constructor) return $"{before}{call}; {after}return {extra};";
        var type = _method.MethodKind == MethodKind.Constructor ? _method.ContainingType : _method.ReturnType;
        return extra == 0 && before.Length == 0
            ? $"return {Types.Push(type, call)};"
            : $"{before}{Types.Push(type, call)}; {after}return {extra + 1};";
    }

    static string Argument(IParameterSymbol parameter, int index)
    {
        if (parameter.IsParams && parameter.Type is IArrayTypeSymbol rest) return $"s.GetRest<{Types.Name(rest.ElementType)}>({index})";
        var given = Types.Get(parameter.Type, index);
        return parameter.IsOptional && Default(parameter) is { } value ? $"(s.IsNil({index}) ? {value} : {given})" : given;
    }

    /// <summary>The C# expression for a parameter's default value, or null if converting nil already gives that value.</summary>
    static string? Default(IParameterSymbol parameter)
    {
        var type = Types.Name(parameter.Type);
        var value = parameter.HasExplicitDefaultValue ? parameter.ExplicitDefaultValue : null;
        return value switch
        {
            null => parameter.Type.IsValueType && parameter.Type.OriginalDefinition.SpecialType != SpecialType.System_Nullable_T
                ? $"default({type})"
                : null,
            double.PositiveInfinity or float.PositiveInfinity => $"{type}.PositiveInfinity",
            double.NegativeInfinity or float.NegativeInfinity => $"{type}.NegativeInfinity",
            double.NaN or float.NaN => $"{type}.NaN",
            _ => $"({type})({SymbolDisplay.FormatPrimitive(value, quoteStrings: true, useHexadecimalNumbers: false)})",
        };
    }
}
