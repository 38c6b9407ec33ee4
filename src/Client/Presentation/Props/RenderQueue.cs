using Client.Common;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Gives every renderer at and below it a material of its own in one render queue.</summary>
sealed class RenderQueue : Behaviour
{
    [Setting] public int num = 15;

    protected override void FirstStep()
    {
        foreach (var renderer in new Each<Renderer>(Transform, Reach.All)) renderer.Material.Queue = num;
    }
}
