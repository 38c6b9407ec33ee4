using Client.Diagnostics;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Quality;

/// <summary>Sets the mipmap bias of its renderer's main texture, for all who share that texture, and then removes itself.</summary>
sealed class MipmapBiasByDeviceLevel : Behaviour
{
    [Setting] public int high_mipmapbias, medium_mipmapbias = 1, low_mipmapbias = 2;

    protected override void Awake()
    {
        if (Get<Renderer>() is not { } renderer) Complain("MeshRenderer");
        else if (!renderer.HasMaterial) Complain("Material");
        else if (!renderer.SharedMaterial!.Values.TryGet("_MainTex", out var main) || main.Texture == null) Complain("MainTexture");
        else main.Texture.MipmapBias = BiasOfLevel();
        Destroy();
    }

    float BiasOfLevel()
    {
        if (DeviceManager.IsHighLevel()) return high_mipmapbias;
        return DeviceManager.IsMediumLevel() ? medium_mipmapbias : low_mipmapbias;
    }

    void Complain(string missing) => Debuger.LogError($"MipmapBiasByDeviceLevel No {missing}: {Name}");
}
