namespace ZorvGame;

/// <summary>The troop types. Each deals more damage to ("restrains") the one before it, and infantry to riders; All is neutral.</summary>
enum CampDefine { Infantry = 1, archer, Rider, All }
