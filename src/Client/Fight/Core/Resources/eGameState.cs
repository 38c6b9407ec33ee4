namespace ZorvGame;

/// <summary>Selects what a loaded fight-game resource keeps.</summary>
enum eGameState { First, Update, Game }
