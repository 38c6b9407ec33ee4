using System.Globalization;
using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// Paths of objects within a template: "." for the root, or names with "/" between them. "_lb#2" is the second sibling named "_lb".
/// </summary>
static class TemplatePath
{
    public static Transform? Find(Transform root, string path)
    {
        if (path == ".") return root;
        if (root.Find(path) is { } plain) return plain;
        var at = root;
        foreach (var (name, number) in path.Split('/').Select(Split))
            at = at is null ? null : Named(at, name).ElementAtOrDefault(number - 1);
        return at;
    }

    /// <summary>The path of an object at or below the root.</summary>
    public static string Of(Transform root, Transform item)
    {
        if (item == root) return ".";
        var number = Named(item.Parent!, item.Name).TakeWhile(sibling => sibling != item).Count() + 1;
        var step = number == 1 ? item.Name : FormattableString.Invariant($"{item.Name}#{number}");
        return item.Parent == root ? step : $"{Of(root, item.Parent!)}/{step}";
    }

    public static string WithoutNumbers(string path) => string.Join('/', path.Split('/').Select(step => Split(step).Name));

    static IEnumerable<Transform> Named(Transform parent, string name) => parent.ChildList.Where(child => child.Name == name);

    static (string Name, int Number) Split(string step) =>
        step.LastIndexOf('#') is >= 0 and var mark
            && int.TryParse(step.AsSpan(mark + 1), NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? (step[..mark], number)
            : (step, 1);
}
