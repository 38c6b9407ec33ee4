using Engine.Drawing;
using Engine.Objects;

namespace ZorvGame;

/// <summary>Loads its whole bundle, and compiles the shaders in it ahead of their first use.</summary>
sealed class PreloadShaderResource(ResInfo info) : Resource(info)
{
    public override bool OnLoadedLogic()
    {
        foreach (var asset in m_assertBundle?.LoadAll<EngineObject>() ?? []) (asset as Shader)?.Warm();
        return true;
    }
}
