namespace ZorvGame;

/// <summary>How far a battle had come when this client joined it.</summary>
enum GameServerState : ushort { None = 0, ControlStart = 6 }
