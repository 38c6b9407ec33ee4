using System.Numerics;
using Engine.UI.Pointers;

namespace Client.Tools.Editors.CityLayers;

/// <summary>
/// The base of the two layers in which the left button works on the hexagon under the pointer, at a click and all along a drag.
/// </summary>
abstract class CityHexEditorBase : CityEditorBase, ICityInputHandle
{
    public override ICityInputHandle GetInputHandle() => this;

    public void OnClick(PointerEvent e) => Follow(e, e.Position);

    public void OnDragStart(PointerEvent e) => Follow(e, e.PressPosition);

    public void OnDrag(PointerEvent e) => Follow(e, e.Position - e.Delta);

    public void OnDragEnd(PointerEvent e) => Follow(e, e.Position);

    protected abstract void HandleInput(Coord hex);

    /// <summary>Follows the pointer's movement in short steps, so that a quick stroke in a slow frame leaves no gaps.</summary>
    void Follow(PointerEvent e, Vector2 from)
    {
        if (e.Button != PointerButton.Left) return;
        Vector3 start = GroundAt(from), end = GroundAt(e.Position);
        var steps = (int)Vector3.Distance(start, end) + 1;
        for (var i = 0; i <= steps; i++)
            HandleInput(CityEditorParam.HexCoordinate.FromPosition(Vector3.Lerp(start, end, (float)i / steps)));
    }
}
