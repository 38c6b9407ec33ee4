global using SetItem = Client.Common.Callback<Engine.UI.Layout.RectTransform, object?, int>;
using Client.UI.Widgets.Layout;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Lists;

/// <summary>What the list view, the plain list, the grid and the ticker all do with their entries.</summary>
static class Items
{
    /// <summary>The length of arrays that should be equally long. If they aren't, it logs that and gives the shortest.</summary>
    public static int CommonLength(params (string Name, int Length)[] arrays)
    {
        var shortest = arrays.Min(static array => array.Length);
        if (arrays.Any(array => array.Length != shortest))
            Log.Error("ui", "Error: AddItemsByIndex Length Not Consistent: "
                + string.Join(", ", arrays.Select(static array => $"{array.Name}: {array.Length}")));
        return shortest;
    }

    /// <summary>Has the callback show an entry's data on an instance. A callback that fails is logged, and the list goes on.</summary>
    public static void Bind(SetItem? callback, RectTransform instance, object? data, int index)
    {
        try
        {
            callback?.Invoke(instance, data, index);
        }
        catch (Exception e)
        {
            Log.Error("ui", $"The callback for entry {index} of '{instance.SceneObject.Path}' failed", e);
        }
    }

    /// <summary>Keeps the layout on a control's own object away from the children, which the control places itself.</summary>
    public static void ShieldChildren(Component control) => control.SceneObject.Get<ZVUILayout>()?.ignoreChild = true;
}
