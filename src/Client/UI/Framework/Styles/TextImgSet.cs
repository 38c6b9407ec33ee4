using Client.UI.Widgets.Texts.Emoji;
using Engine.Drawing;

namespace Client.UI.Framework.Styles;

/// <summary>Pictures that stand inside texts: the sprite of their whole atlas, and its index.</summary>
sealed record TextImgSet(Sprite atlas, AtlasIndexAsset atlasIndex);
