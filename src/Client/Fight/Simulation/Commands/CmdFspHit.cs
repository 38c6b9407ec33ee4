using System.Numerics;

namespace ZorvGame;

/// <summary>Tells a skill view that it has hit a creature or the ground.</summary>
sealed class CmdFspHit() : FspCommand(CmdFspEnum.eHit)
{
    /// <summary>A creature was hit; otherwise the ground at pos.</summary>
    public bool bPlayer;
    public bool bPlayerAni = true;

    /// <summary>2 for a hero, 1 for a boss, else 0.</summary>
    public int nCreatureType;
    public int hid;
    public CViewObject? hitMt;
    public Vector3 pos;
    public eMonsterType monsterType;
}
