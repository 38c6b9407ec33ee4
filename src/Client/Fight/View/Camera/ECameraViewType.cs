namespace ZorvGame;

/// <summary>From behind the hero; from high above; or wherever the card battle has put the camera. A scene's row chooses one.</summary>
enum ECameraViewType { eFollowHero, eTopDown, ePVP }
