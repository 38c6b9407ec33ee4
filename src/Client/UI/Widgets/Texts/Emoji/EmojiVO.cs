using Client.UI.Kit;

namespace Client.UI.Widgets.Texts.Emoji;

/// <summary>One emoji of an EmojiProvider.</summary>
sealed class EmojiVO(KitSymbol symbol)
{
    public KitSymbol symbol = symbol;
}
