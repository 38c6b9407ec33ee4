using Engine.Content;

namespace ZorvGame;

/// <summary>A dependency bundle of DPResourceMgr, with the count of its holders.</summary>
sealed class DPResource(AssetBundle? bundle)
{
    public AssetBundle? m_assertBundle => bundle;
    public int m_ref { get; private set; } = 1;

    public int AddRef() => ++m_ref;

    public int SubRef() => --m_ref;
}
