using Client.Diagnostics;
using Client.UI.Facade;
using Engine.Objects;

namespace Client.Presentation.Quality;

/// <summary>Destroys the child "h" below the high device level and the child "m" below the medium one, and then itself.</summary>
sealed class LeveledAsset : Behaviour
{
    protected override void Awake()
    {
        if (DeviceManager.IsLowLevel() || DeviceManager.IsMediumLevel()) Remove("h");
        if (DeviceManager.IsLowLevel()) Remove("m");
        Destroy();
    }

    void Remove(string child)
    {
        if (ZVUI.GetTrans(Transform, child) is { } found) found.SceneObject.Destroy();
        else Debuger.LogError($"LeveledAsset: {Name} no {child} node");
    }
}
