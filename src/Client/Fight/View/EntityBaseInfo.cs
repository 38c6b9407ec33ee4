namespace ZorvGame;

/// <summary>What an entity is made from.</summary>
sealed class EntityBaseInfo
{
    public int m_resID;
    public int m_ilayer;
}
