using BTGuide.Editor.Config;

namespace BTGuide.Plot;

/// <summary>What both dialog records share. The Enable properties tell which fields apply.</summary>
abstract class DialogBase
{
    /// <summary>The lines, as ids of texts.</summary>
    public string[] Descriptions = [""];

    /// <summary>A value of DialogButtonStatus.</summary>
    public int ButtonStatus = 1;
    public float CircleWaitTime = -1, EffectExtend = 1;
    public bool IsBlackBackground;

    public bool EnableButtonStatus => Descriptions is { Length: > 0 };
    public bool EnableCircleWaitTime => EnableButtonStatus
        && (DialogButtonStatus)ButtonStatus is DialogButtonStatus.继续 or DialogButtonStatus.战斗;
    public bool EnableEffectExtend => CircleWaitTime >= 0;
}
