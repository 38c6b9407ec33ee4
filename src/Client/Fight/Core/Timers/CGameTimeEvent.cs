namespace ZorvGame;

/// <summary>A game-time timer; it counts scaled seconds.</summary>
sealed class CGameTimeEvent : OneShotTimer<float>;
