using Engine.UI.Pointers;

namespace Client.Tools.Editors.CityLayers;

/// <summary>Passes what the left button does to the layer of buildings.</summary>
sealed class BuildingInputHandle(CityBuildingEditor editor) : ICityInputHandle
{
    public void OnClick(PointerEvent e) => OnDragStart(e);

    public void OnDragStart(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) editor.OnDragStart(editor.GroundAt(e.PressPosition));
    }

    public void OnDrag(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) editor.OnDrag(editor.GroundAt(e.Position));
    }

    public void OnDragEnd(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) editor.OnDragEnd(editor.GroundAt(e.Position));
    }
}
