using Engine.Drawing;

namespace ZorvGame;

/// <summary>An atlas of sprites, or one plain picture, which its user takes with GetAsset.</summary>
sealed class TextureResource(ResInfo info) : Resource(info)
{
    SpriteAtlas? atlas;

    public Sprite? GetTexture(string spriteName) => atlas?.Find(spriteName);

    protected override Type AssetType => IsPicture ? typeof(Texture) : typeof(SpriteAtlas);

    bool IsPicture => Holds<Texture>() && !Holds<SpriteAtlas>();

    public override bool OnLoadedLogic()
    {
        if (!IsPicture) atlas = GetAsset<SpriteAtlas>();
        return true;
    }

    public override void Destroy()
    {
        base.Destroy();
        atlas = null;
    }

    bool Holds<T>() => m_assertBundle?.Contains(m_resInfo.strName, typeof(T)) == true;
}
