using System.Numerics;

namespace ZorvGame;

/// <summary>What a creature's view needs to know when it is made.</summary>
sealed class MtCreatureInfo
{
    public long objId;
    public string name = "";
    public int skinId;
    public int resId;
    public Vector3 startPos;
    public Vector3 startDir;
    public Vector3 bodyScale = Vector3.One;

    /// <summary>The animation at birth; 0 for none.</summary>
    public int dAnimaId;
    public int bornEffect;
    public eShowHeadType headType;

    /// <summary>A hero's portrait, as a row of the texture table; 0 for none.</summary>
    internal int PortraitId;

    /// <summary>The height of the head bar above the model's position.</summary>
    public float headPos;
    public eMonsterType monsterType;
    public eEntityType entityType = eEntityType.eBattleEntity;
}
