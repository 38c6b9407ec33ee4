namespace BTGuide.Editor.Config;

/// <summary>Where the hint stands: automatic, above, below, left, right, or on the side that has room.</summary>
enum HintPositionType
{
    自动 = 0,
    上边 = 1,
    下边 = 2,
    左边 = 3,
    右边 = 4,
    自适应左右 = 5,
}
