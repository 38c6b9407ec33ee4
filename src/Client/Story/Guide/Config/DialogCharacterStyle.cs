namespace BTGuide.Editor.Config;

/// <summary>Where the speaker stands: nowhere, left, right or in the middle.</summary>
enum DialogCharacterStyle { 无人物 = 0, 左侧 = 1, 右侧 = 2, 居中 = 3 }
