using Engine.UI.Pointers;

namespace Client.Tools.Editors.CityLayers;

/// <summary>Takes the pointer events of the city editor's ground. A handler supplies only those that it uses.</summary>
interface ICityInputHandle
{
    void OnClick(PointerEvent e) { }
    void OnDragStart(PointerEvent e) { }
    void OnDrag(PointerEvent e) { }
    void OnDragEnd(PointerEvent e) { }
    void OnScroll(PointerEvent e) { }
}
