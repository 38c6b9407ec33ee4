using System.Collections.Concurrent;
using System.Reflection;
using Engine.Graphs;
using Engine.Objects;
using Engine.Trees;

namespace Engine.Settings;

/// <summary>
/// A class's settings in declaration order, base classes first. For a component, node or task these are the members marked [Setting]; for a
/// data class, all writable public fields and properties.
/// </summary>
sealed class SettingTable
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, SettingTable> s_tables = [];          // the packer checks templates on its own threads

    readonly Setting[] _settings;

    SettingTable(Type type)
    {
        var isMarked = type.IsSubclassOf(typeof(Component)) || type.IsSubclassOf(typeof(GraphNode)) || type.IsSubclassOf(typeof(TreeTask));
        var found = new List<Setting>();
        AddMembers(type);
        // A subclass may hide one.
        _settings = [.. found.Where(setting => found.FindLast(other => other.Name == setting.Name) == setting)];

        void AddMembers(Type at)
        {
            if (at.BaseType is { } parent && parent != typeof(object)) AddMembers(parent);
            foreach (var member in at.GetMembers(Own).OrderBy(m => m.MetadataToken))
                if (isMarked ? member.IsDefined(typeof(SettingAttribute), false) : IsPublicData(member)) found.Add(Setting.Of(member));
        }
    }

    static bool IsPublicData(MemberInfo member) =>
        member is FieldInfo { IsPublic: true, IsInitOnly: false } or PropertyInfo { GetMethod.IsPublic: true, SetMethod.IsPublic: true };

    public static SettingTable Of(Type type)
    {
        if (s_tables.TryGetValue(type, out var table)) return table;
        table = new SettingTable(type);
        s_tables[type] = table;
        return table;
    }

    public ReadOnlySpan<Setting> All => _settings;

    public Setting? Find(string name) => Array.Find(_settings, s => s.Name == name);

    public Setting Require(string name) => Find(name) ?? throw new FormatException($"there is no such setting, only {Names}");

    public string Names => string.Join(", ", _settings.Select(s => s.Name));
}
