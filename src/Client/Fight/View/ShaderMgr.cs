using Engine.Drawing;

namespace ZorvGame;

/// <summary>The shader effects on a battle's models. There are none yet.</summary>
sealed class ShaderMgr : ServerSingleton<ShaderMgr>
{
    public Shader? GetShader(eShaderRes id) => null;
}
