namespace ZorvGame;

/// <summary>The looks that an entity can take. Those from eColorToBlack to eStone have no effect.</summary>
enum eShaderType { eAlphaToHalf, eAlphaToHide, eNihility, eRim, eColorToBlack, eOutLine, eDissolve, eStone, eTwinkle }
