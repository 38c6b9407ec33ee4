using System.Numerics;

namespace ZorvGame;

/// <summary>Shows or removes one of a skill view's flying effects, such as one bullet of a volley.</summary>
sealed class CmdFspDynamicEffect() : FspCommand(CmdFspEnum.eDynamicEffect)
{
    public bool bCreate = true;
    public int index;
    public int team;
    public Vector3 pos;
}
