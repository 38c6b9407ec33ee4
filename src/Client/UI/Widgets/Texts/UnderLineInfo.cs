namespace Client.UI.Widgets.Texts;

/// <summary>An underlined span of a laid-out text, all in one colour. The end is the index behind its last unit.</summary>
readonly record struct UnderLineInfo(int startIdx, int endIdx);
