using Client.Common;
using Engine.Objects;

namespace Client.Resources;

/// <summary>The older loader, which finds an asset by its path alone. It knows only the built-in resources.</summary>
static class ResourceManager
{
    /// <summary>Null if there is no such asset. The callback gets the same.</summary>
    public static EngineObject? Load(string path, Callback<EngineObject?>? func_callback)
    {
        var asset = BuiltIn.Load<EngineObject>(path);
        func_callback?.Invoke(asset);
        return asset;
    }

    public static void UnLoad(string path)
    {
        if (BuiltIn.Load<EngineObject>(path) is { } asset) BuiltIn.Unload(asset);
    }
}
