namespace cctween;

/// <summary>The curves. Back eases out only, the others in and out. The numbers differ from those of ZVTweenExtend.</summary>
enum SmoothType { None, Sin, Quadratic, Quarters, Back }
