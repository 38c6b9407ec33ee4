using System.Numerics;

namespace Client.City.Figures;

/// <summary>The controller that the legacy managers add to a figure. It walks at the height of its cells.</summary>
sealed class NpcCtl_old : FigureCtl
{
    protected override float ShortestStep => 0;

    public override Vector3 PlaceOf(PathPoint point) => point.Pos;
}
