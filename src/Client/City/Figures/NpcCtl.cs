using System.Numerics;

namespace Client.City.Figures;

/// <summary>The controller that NpcMgr and CityPathFindMgr add to a figure. It walks at height 0.</summary>
sealed class NpcCtl : FigureCtl
{
    protected override float ShortestStep => 0.1f;

    public override Vector3 PlaceOf(PathPoint point) => point.Pos with { Y = 0 };
}
