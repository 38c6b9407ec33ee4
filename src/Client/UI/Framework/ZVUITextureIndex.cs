using Engine.Drawing;

namespace Client.UI.Framework;

/// <summary>The UI's own sprite atlases.</summary>
static partial class ZVUITextureIndex
{
    /// <summary>The atlases that have been loaded.</summary>
    public static readonly List<SpriteAtlas> atlasList = [];
}
