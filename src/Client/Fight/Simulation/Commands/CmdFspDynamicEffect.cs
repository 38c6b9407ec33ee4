using System.Numerics;

namespace ZorvGame;

/// <summary>Shows or removes one of the several items of a skill view.</summary>
sealed class CmdFspDynamicEffect() : FspCommand(CmdFspEnum.eDynamicEffect)
{
    public bool bCreate = true;
    public int index;
    public int team;
    public Vector3 pos;
}
