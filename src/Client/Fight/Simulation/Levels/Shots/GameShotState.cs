namespace ZorvGame;

/// <summary>A shot passes through these in order, at most one in each frame.</summary>
enum GameShotState { None, StartEventBegin, GameShotTransition, GameShotCheck, EndEventCheck, Idle }
