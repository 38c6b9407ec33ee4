using Engine.Drawing;

namespace ZorvGame;

/// <summary>A material that its owner makes on first use, from one of the fight game's shaders, and destroys with itself.</summary>
struct EffectMaterial(eShaderRes shader)
{
    Material? _material;

    /// <summary>Null while the shader manager lacks the shader.</summary>
    public Material? Get()
    {
        if (_material == null && ShaderMgr.Instance?.GetShader(shader) is { } found) _material = new Material(found);
        return _material;
    }

    public readonly void Destroy() => _material?.Destroy();
}
