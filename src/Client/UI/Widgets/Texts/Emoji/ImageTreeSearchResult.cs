namespace Client.UI.Widgets.Texts.Emoji;

/// <summary>A picture that was found in a text. Index and length count UTF-16 units.</summary>
readonly record struct ImageTreeSearchResult(ImageFrame frame, int index, int len)
{
    /// <summary>The levels of the tree that lead to the picture: one for each unit.</summary>
    public int depth => len;
}
