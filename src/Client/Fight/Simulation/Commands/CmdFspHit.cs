using System.Numerics;

namespace ZorvGame;

/// <summary>Tells a skill view that it has hit a creature or the ground.</summary>
sealed class CmdFspHit() : FspCommand(CmdFspEnum.eHit)
{
    /// <summary>The values of nCreatureType.</summary>
    public const int PlainMonster = 0, Boss = 1, Hero = 2;

    /// <summary>A creature was hit; otherwise the ground at pos.</summary>
    public bool bPlayer;
    public bool bPlayerAni = true;

    public int nCreatureType;
    public int hid;
    public CViewObject? hitMt;
    public Vector3 pos;
    public eMonsterType monsterType;
}
