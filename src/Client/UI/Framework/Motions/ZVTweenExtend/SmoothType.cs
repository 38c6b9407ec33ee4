namespace ZVTweenExtend;

/// <summary>The curves, each easing in and out. Scripts pass them as numbers, so keep the order.</summary>
enum SmoothType { None, Sin, Quart, Quadratic, Expo, Back }
