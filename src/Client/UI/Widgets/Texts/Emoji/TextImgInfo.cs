namespace Client.UI.Widgets.Texts.Emoji;

/// <summary>A picture in a laid-out text, with the place and length of the quad tag that keeps its room.</summary>
readonly record struct TextImgInfo(ImageFrame frame, int index, int len)
{
    public override string ToString() => $"{frame.name}: [{index}], {len}";
}
