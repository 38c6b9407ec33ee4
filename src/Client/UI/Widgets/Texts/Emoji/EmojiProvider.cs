using Client.UI.Kit;
using Engine.Drawing;

namespace Client.UI.Widgets.Texts.Emoji;

/// <summary>The source of emoji pictures for a label of the older kit.</summary>
abstract class EmojiProvider
{
    public virtual Texture? mainTexture => throw new NotImplementedException($"{GetType().Name} has no texture");

    public abstract bool HasEmojis(string? text);

    /// <summary>The emoji that starts at the offset, or null.</summary>
    public KitSymbol? MatchEmoji(string? text, int offset) =>
        string.IsNullOrEmpty(text) ? null : MatchEmoji(text, offset, text.Length - offset);

    public abstract KitSymbol? MatchEmoji(string? text, int offset, int length);

    /// <summary>Replaces the emoji that have no picture by one that has.</summary>
    public abstract string ConvertNotExistEmoji2Default(string? text);

    /// <summary>All emoji by name.</summary>
    public abstract Dictionary<string, EmojiVO> GetEmojisDict();

    /// <summary>The length of the emoji that covers this index of the text that was matched last; 0 if none does.</summary>
    public abstract int GetMatchIndexEmojiLength(int index);
}
