using Client.Resources.Pools;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Gives its object's renderer a downloaded material, if that is on the device when the object wakes.</summary>
sealed class LoadMaterial : Behaviour
{
    [Setting] public string materialName = "";

    protected override void Awake()
    {
        if (Get<Renderer>() is { } renderer && ResMgr.GetMaterial(materialName) is Material material) renderer.Material = material;
    }
}
