using Client.Diagnostics;
using Client.Resources.Pools;
using Client.UI.Framework.Views;
using Engine.Objects;

namespace Client.UI.Widgets.Lists;

/// <summary>Loads the templates that aren't among a list's children, from the bundle of the list's window.</summary>
/// <param name="tag">The list's class, for messages.</param>
sealed class ViewItems(string tag, Component list)
{
    readonly string _viewName = list.SceneObject.GetAbove<ViewBase>(activeOnly: false)?.Name ?? "";
    readonly HashSet<string> _missing = [];

    /// <summary>Adds the template to the pool and returns it. A missing template gives null, and logs an error the first time.</summary>
    public SceneObject? LoadItem(string name, string? prefix, ZVUIPool pool, Transform panel)
    {
        var fullName = prefix + name;
        if (_missing.Contains(fullName)) return null;
        string error;
        if (_viewName == "" || string.IsNullOrEmpty(prefix))
            error = $"itemPool not contain {name}, viewName is {_viewName}, itemPrefix is {prefix}";
        else
        {
            var asset = ResMgr.LoadViewItem(_viewName, fullName);
            if (asset is SceneObject shared)
            {
                // The asset is shared, and is destroyed when its bundle is trimmed, so the list keeps a copy.
                var template = shared.Copy(panel);
                template.Name = name;
                template.Active = false;
                pool.PrepareFromOutside(name, template, 1);
                return template;
            }
            error = $"{(asset == null ? "Load item failed" : "GameObject is null")}, viewName is {_viewName}, item name is {fullName}";
        }
        _missing.Add(fullName);
        Debuger.LogError($"[{tag}] {error}");
        return null;
    }
}
