using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Holds its object's renderer on a sorting layer and order, whatever else sets them.</summary>
sealed class SortLayerOrder : Behaviour
{
    [Setting] public string layer = "0";
    [Setting] public int order;

    Renderer? render;

    protected override void OnEnable() => render = Get<Renderer>();

    protected override void LateStep()
    {
        if (render == null) return;
        render.SortingLayer = layer;
        render.SortingOrder = order;
    }
}
