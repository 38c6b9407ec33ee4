using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation;

/// <summary>Copies one colour into a material's base colours for day and night, in every frame.</summary>
sealed class PlantColor : Behaviour
{
    [Setting] public Material? mat;
    [Setting] public Color color;

    protected override void Step()
    {
        if (mat == null) return;
        mat.Values.SetColor("_BaseColor", color);
        mat.Values.SetColor("_BaseColorNight", color);
    }
}
