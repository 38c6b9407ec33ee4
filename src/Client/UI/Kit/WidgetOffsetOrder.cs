using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Kit;

/// <summary>Gives some widgets of the older kit consecutive depths, from an offset on.</summary>
sealed class WidgetOffsetOrder : Behaviour
{
    [Setting] public int offset;
    [Setting] public Graphic?[] widgets = [];

    public void UpdateOffset()
    {
        for (var i = 0; i < widgets.Length; i++) (widgets[i] as IKitWidget)?.Depth = offset + i;
    }
}
