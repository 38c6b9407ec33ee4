namespace ZorvGame;

/// <summary>The fight game's special shaders. Each value is the shader's id in the resource list.</summary>
enum eShaderRes { eAlphaDiffuse = 21, eNihility, eRim, eAlphaMask = 31, eButtonDark, eButtonGray, eButtonLight, eUIMatAnim, eTwinkle, eMax }
