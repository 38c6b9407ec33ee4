using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Gives every renderer at and below it a material of its own in one render queue.</summary>
sealed class RenderQueue : Behaviour
{
    [Setting] public int num = 15;

    protected override void FirstStep()
    {
        using var renderers = PooledList<Renderer>.Rent();
        SceneObject.GetAllBelow(renderers.Items, activeOnly: false);
        foreach (var renderer in renderers.Items) renderer.Material.Queue = num;
    }
}
