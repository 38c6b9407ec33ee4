namespace Client.UI.Kit;

/// <summary>What a label of the older kit does with a text that doesn't fit.</summary>
enum KitOverflow { ShrinkContent, ClampContent, ResizeFreely, ResizeHeight, CustomEllipsis }
