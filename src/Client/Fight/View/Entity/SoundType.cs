namespace ZorvGame;

/// <summary>The type of a row in the sound table. Scene effects and voices are placed in the world; the others are flat.</summary>
enum SoundType { None = 1, eUI, eBG, eSceneEffect, eSpeak, eMax }
