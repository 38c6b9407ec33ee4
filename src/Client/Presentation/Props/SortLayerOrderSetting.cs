using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Sorting values that a template offers to scripts. The client itself doesn't apply them.</summary>
sealed class SortLayerOrderSetting : Behaviour
{
    [Setting] public bool IsAbsolute;
    [Setting] public int Layer, Order;
}
