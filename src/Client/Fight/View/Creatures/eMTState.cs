namespace ZorvGame;

/// <summary>How a creature's view moves. Only Idle and Move are in use.</summary>
enum eMTState { Idle, Move, Jump, Fly }
