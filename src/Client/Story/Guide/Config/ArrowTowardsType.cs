namespace BTGuide.Editor.Config;

/// <summary>Where the arrow points: automatic, up, down, left or right.</summary>
enum ArrowTowardsType
{
    自动 = 0,
    向上 = 1,
    向下 = 2,
    向左 = 3,
    向右 = 4,
}
