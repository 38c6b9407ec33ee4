namespace ZorvGame;

enum MiniMapEvent { Entered, Left, Moved }
