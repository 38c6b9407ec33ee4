namespace ZorvGame;

/// <summary>Which way a creature walks relative to its facing; it chooses the animation.</summary>
enum MoveEnum { eFront, eLeft, eRight, eBack }
