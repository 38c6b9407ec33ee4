namespace ZorvGame;

/// <summary>The statistics of a card battle: left is the player's side, right the enemy's.</summary>
sealed class RPGBattleStatis
{
    public List<RPGBattleEndStatus> left = [];
    public List<RPGBattleEndStatus> right = [];
}
