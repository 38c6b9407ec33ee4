namespace Client.UI.Kit;

/// <summary>What a label of the older kit draws behind its letters. The numbers are the kit's effect codes.</summary>
enum KitLabelEffect { None = 0, Shadow = 1, Outline = 2, Outline8 = 3 }
