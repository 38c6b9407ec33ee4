namespace ZVTweenExtend;

/// <summary>Rect is the anchored position of a rectangle.</summary>
enum PosType { World, Local, Rect }
