using System.Runtime.CompilerServices;
using System.Text.Json;
using Engine.Objects;
using Engine.Settings;

namespace Engine.Content;

/// <summary>
/// Builds the tree of objects that a template describes:
///
///     { "name": "ok", "layer": "UI", "Image": { "Color": "orange" }, "children": [ { "template": "ui/label" } ] }
///
/// An object's own keys begin with a small letter; all others are its components with their settings, several of one
/// class in a list. An object with "template" begins as a copy of that one, and what is said here changes or extends it.
/// References are paths from the template's root, "." for the root itself, or { "template": PATH } for another template.
/// Among siblings of one name, "_lb#2" is the second.
/// Each mistake is an error in the log that says file, object and setting; the rest of the tree stands.
/// </summary>
sealed class TemplateReader
{
    /// <summary>Templates that each include the next one twice would otherwise fill the memory.</summary>
    const int MostCopiedObjects = 20_000;

    /// <summary>The setting that is being read. Main thread only.</summary>
    static (TemplateReader Reader, Component Component, string Member)? s_setting;

    readonly string _file;
    readonly List<(Component Component, JsonElement Settings)> _settings = [];
    readonly SceneObject _root;
    int _copiedObjects;

    TemplateReader(string file, JsonElement json)
    {
        _file = file;
        _root = Build(json, null);
        foreach (var (component, settings) in _settings) Set(component, settings);
    }

    /// <summary>Names the file, object and property that are being read. Null while no template's settings are.</summary>
    public static string? Place => s_setting is var (reader, component, member)
        ? reader.PlaceOf(component.SceneObject.Path, $"{component.GetType().Name}.{member}")
        : null;

    public static SceneObject? Read(AssetFile file) => Read(file.FullPath, file.Decoded<byte[]>());

    /// <summary>The tree sleeps, outside the scene. Null if the file isn't JSON.</summary>
    public static SceneObject? Read(string file, byte[] bytes)
    {
        try
        {
            using var json = DataFile.Parse(bytes);
            if (json.RootElement.ValueKind != JsonValueKind.Object) throw new JsonException("An object is needed, { }");
            return new TemplateReader(file, json.RootElement)._root;
        }
        catch (JsonException e)
        {
            Log.Error("content", $"Template '{file}' isn't sound", e);
            return null;
        }
    }

    SceneObject Build(JsonElement json, Transform? parent)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var name = json.TryGetProperty("name", out var given) ? given.ToString() : null;
        if (json.TryGetProperty("template", out var path))
        {
            try
            {
                var template = LoadAsset<SceneObject>(path);
                _copiedObjects += CountObjects(template.Transform);
                if (_copiedObjects > MostCopiedObjects)
                    throw new FormatException($"the included templates have more than {MostCopiedObjects} objects together");
                var copy = TreeCopier.Copy(template, parent, name ?? template.Name);
                if (parent is not null) copy.Wake();            // from now on it wakes with its parent
                Fill(copy, json);
                return copy;
            }
            catch (FormatException e)
            {
                Complain(parent?.SceneObject.Path + "/" + name, "template", e.Message);
            }
        }
        Transform? transform = null;
        foreach (var member in json.EnumerateObject())
            if (ComponentTypes.Find(member.Name) is { } type && type.IsSubclassOf(typeof(Transform)))
                transform = (Transform)ComponentTypes.Create(type);
        var item = new SceneObject(name ?? "object", parent, parent is null, transform);
        if (parent is not null) item.Layer = parent.SceneObject.Layer;
        Fill(item, json);
        return item;
    }

    static int CountObjects(Transform root) => 1 + root.ChildList.Sum(CountObjects);

    void Fill(SceneObject item, JsonElement json)
    {
        // What came with a template can be changed; what this template adds is always new.
        int components = item.Components.Count, children = item.Transform.ChildCount;
        foreach (var member in json.EnumerateObject())
        {
            try
            {
                switch (member.Name)
                {
                    case "name" or "template" or "children": break;
                    case "tag": item.Tag = Value<Tag>(member.Value); break;
                    case "layer": item.Layer = LayerOf(member.Value); break;
                    case "survives": item.SurvivesSceneSwitch = Value<bool>(member.Value); break;
                    case "active": item.Active = Value<bool>(member.Value); break;
                    default: AddComponents(item, member, components); break;
                }
            }
            catch (FormatException e)
            {
                Complain(item.Path, member.Name, e.Message);
            }
        }
        if (!json.TryGetProperty("children", out var list)) return;
        if (list.ValueKind != JsonValueKind.Array) Complain(item.Path, "children", "needs a list");
        else
        {
            foreach (var child in list.EnumerateArray())
            {
                if (child.ValueKind != JsonValueKind.Object) Complain(item.Path, "children", $"needs objects, not {child.GetRawText()}");
                else if (FindChild(item, child, children) is { } existing) Fill(existing, child);
                else Build(child, item.Transform);
            }
        }
    }

    static SceneObject? FindChild(SceneObject item, JsonElement json, int count)
    {
        if (count == 0 || !json.TryGetProperty("name", out var name)) return null;
        for (var i = 0; i < count; i++)
            if (name.ValueEquals(item.Transform.Child(i).Name)) return item.Transform.Child(i).SceneObject;
        return null;
    }

    public static Type ComponentType(string name) =>
        ComponentTypes.Find(name) is { IsAbstract: false } type
            ? type
            : throw new FormatException("there is no component class of this name");

    void AddComponents(SceneObject item, JsonProperty member, int count)
    {
        var type = ComponentType(member.Name);
        if (member.Value.ValueKind != JsonValueKind.Array) AddComponent(item, type, 0, count, member.Value);
        else for (var i = 0; i < member.Value.GetArrayLength(); i++) AddComponent(item, type, i, count, member.Value[i]);
    }

    void AddComponent(SceneObject item, Type type, int index, int count, JsonElement settings)
    {
        if (settings.ValueKind != JsonValueKind.Object) throw new FormatException($"needs {{ }}, not {settings.GetRawText()}");
        Component? component = null;
        for (var i = 0; i < count && component is null; i++)
            if (item.Components[i].GetType() == type && index-- == 0) component = item.Components[i];
        if (component is null)
        {
            if (type.IsAssignableTo(typeof(Transform))) throw new FormatException($"its place is a {item.Transform.GetType().Name}");
            component = ComponentTypes.Create(type);
            item.Attach(component);
        }
        _settings.Add((component, settings));
    }

    void Set(Component component, JsonElement settings)
    {
        var table = SettingTable.Of(component.GetType());
        var outer = s_setting;
        foreach (var member in settings.EnumerateObject())
        {
            s_setting = (this, component, member.Name);
            try
            {
                table.Require(member.Name).Read(component, member.Value, this);
            }
            catch (Exception e)
            {
                Log.Error("content", $"{Place}: {e.Message}");
            }
        }
        s_setting = outer;
    }

    void Complain(string item, string property, string what) => Log.Error("content", $"{PlaceOf(item, property)}: {what}");

    string PlaceOf(string item, string property) => $"Template '{_file}', object '{item}', {property}";

    static T Value<T>(JsonElement json) => ValueFormats.Get<T>().ReadOrNull(json, null);

    public static int LayerOf(JsonElement json)
    {
        if (json.ValueKind == JsonValueKind.Number)
            return Value<int>(json) is >= 0 and < 32 and var number ? number : throw new FormatException("layers go from 0 to 31");
        var name = Value<string>(json);
        return Layers.Number(name) is >= 0 and var layer ? layer : throw new FormatException($"there is no layer '{name}'");
    }

    /// <summary>The scene object or component that a reference means. The reader is null in a file that is no template.</summary>
    public static T FindPart<T>(JsonElement reference, TemplateReader? reader) where T : EngineObject
    {
        SceneObject? item;
        if (reference.ValueKind == JsonValueKind.Object && reference.TryGetProperty("template", out var template))
            item = LoadAsset<SceneObject>(template);
        else if (reader is null)
            throw new FormatException("needs { \"template\": PATH }, because only a template can refer to its objects by path");
        else
        {
            var path = Value<string>(reference);
            item = TemplatePath.Find(reader._root.Transform, path)?.SceneObject;
        }
        if (item is null) throw new FormatException($"there is no object at {reference.GetRawText()}");
        return item as T ?? item.Get<T>() ?? throw new FormatException($"the object at {reference.GetRawText()} has no {typeof(T).Name}");
    }

    public static T LoadAsset<T>(JsonElement path) where T : EngineObject =>
        AssetReference.Load<T>(ValueFormats.Get<string>().ReadOrNull(path, null)
            ?? throw new FormatException($"there is no {typeof(T).Name} null"));
}
