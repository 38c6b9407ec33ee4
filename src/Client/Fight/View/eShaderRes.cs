namespace ZorvGame;

/// <summary>The fight game's shaders. Each value is the shader's resource id.</summary>
enum eShaderRes { eAlphaDiffuse = 21, eNihility = 22, eRim = 23, eAlphaMask = 31, eButtonDark = 32, eButtonGray = 33, eButtonLight = 34, eUIMatAnim = 35, eTwinkle = 36, eMax = 37 }
