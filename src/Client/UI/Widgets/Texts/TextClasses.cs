using Client.UI.Kit;
using Client.UI.Widgets.Texts.Emoji;
using Engine.Lua;

namespace Client.UI.Widgets.Texts;

/// <summary>What scripts see of labels, fields and icons.</summary>
[LuaClasses(typeof(ZVUIImgText), typeof(ZVUITextAutoSize), typeof(ZVUIGradient), typeof(ZVUIGradient.EGradientDir),
    typeof(ZVTypewriterEffect))]
[LuaClasses(typeof(ZVDynDoc), typeof(ZVIcon), typeof(ZVUIInputField), typeof(EmojiInputField), typeof(DefaultEmojiProvider))]
[LuaClasses(typeof(AtlasIndexAsset), typeof(ImageTreeSearchResult), typeof(ImageFrame), typeof(EmojiVO), typeof(KitSymbol))]
static partial class TextClasses;
