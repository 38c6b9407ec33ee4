using System.Numerics;
using Engine.Objects;

namespace Client.Tools.Editors.CityLayers;

/// <summary>The base of the three layers' editors. Each loads its file when it wakes.</summary>
abstract class CityEditorBase : Behaviour
{
    protected const string Folder = "CityEditor/", ExportFolder = Folder + "Export/";

    /// <summary>The layer's own controls, which show while it is the current one.</summary>
    [Setting] public Transform? UIRoot { get; set; }

    /// <summary>The name and text of the layer's data asset.</summary>
    public abstract (string Name, string Text) SavedFile { get; }

    public abstract ICityInputHandle GetInputHandle();

    public abstract CityEditorLayer GetLayer();

    public abstract void OnClickExport();

    /// <summary>Saves all layers, so that none is forgotten.</summary>
    public void OnClickSave(IEnumerable<CityEditorBase> editors) =>
        EditorDesk.Instance.Save([.. editors.OrderBy(editor => editor != this).Select(static editor => editor.SavedFile)]);

    public virtual void SetSelected(bool selected) { }

    public virtual void OnSubAreaSelect() { }

    public virtual void OnFocusSubAreaChanged() { }

    /// <summary>The point of the ground under a point of the screen, in this editor's space.</summary>
    public Vector3 GroundAt(Vector2 screenPos) => Transform.ToLocal(EditorDesk.PlaneRayCast(screenPos));
}
