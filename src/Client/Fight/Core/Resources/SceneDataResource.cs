using Engine.Content;

namespace ZorvGame;

/// <summary>The bytes of a walk, height or area grid.</summary>
sealed class SceneDataResource(ResInfo info) : Resource(info)
{
    public byte[]? GetData() => m_byte;

    public override bool OnLoadedLogic()
    {
        m_byte = GetAsset<TextAsset>()?.Bytes;
        return m_byte != null;
    }
}
