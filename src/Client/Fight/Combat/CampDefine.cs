namespace ZorvGame;

/// <summary>The troop camps. Each restrains the one before it, and infantry restrains riders; All is neutral.</summary>
enum CampDefine { Infantry = 1, archer, Rider, All }
