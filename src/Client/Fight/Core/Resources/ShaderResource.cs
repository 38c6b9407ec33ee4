using Engine.Objects;

namespace ZorvGame;

/// <summary>Loads a shader, so that materials find it by its name.</summary>
sealed class ShaderResource(ResInfo info) : Resource(info)
{
    public override bool OnLoadedLogic() => GetAsset<EngineObject>() != null;
}
