namespace ZorvGame;

/// <summary>The states that a creature's view can display.</summary>
enum eMTShowState { None, AlphaToHalf, AlphaToHide, LimitMove, Silence, Show, SealFlag, InCombat, OnHit, Faint, Win }
