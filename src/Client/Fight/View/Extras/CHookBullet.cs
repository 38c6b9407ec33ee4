namespace ZorvGame;

/// <summary>A shot of the tower, which hits its target after remain_time seconds.</summary>
sealed class CHookBullet(CHookMonster monster)
{
    public readonly CHookMonster target = monster;
    public float remain_time = 0.1f;
}
