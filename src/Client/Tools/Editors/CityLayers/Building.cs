using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Texts;

namespace Client.Tools.Editors.CityLayers;

/// <summary>A building in the editor: a rectangle of squares, shown by a flat sprite that is one cell large, and a label.</summary>
sealed class Building : Behaviour
{
    /// <summary>The colour of a building that lies in more than one area.</summary>
    public static readonly Color ERROR_COLOR = new(1, 0, 1);

    BuildingData data = null!;

    [Setting] public SpriteRenderer sprite { get; set; } = null!;
    [Setting] public WorldText Label { get; set; } = null!;

    public CellRange rect => new(GridCoordinate.GetCoordsByGridId(data.grid_id), data.size);

    public bool CrossArea { get; private set; }

    /// <summary>Its area, as long as it lies in only one.</summary>
    public int SubAreaId { get; private set; }

    public BuildingData GetBuildingData() => data;

    public void SetBuildingData(BuildingData record)
    {
        data = record;
        SetGridId(record.grid_id);
        SetSize(record.size);
    }

    /// <summary>Puts it on a cell, also on the one that it has.</summary>
    public void SetGridId(int grid_id)
    {
        data.grid_id = grid_id;
        Transform.LocalPosition = CityEditorParam.GridCoordinate.GetPosition(grid_id);
        CheckError();
    }

    public void SetSize(Coord size)
    {
        data.size = size;
        sprite.Transform.LocalScale = new Vector3(size.x, size.y, 1);
        var middle = new Vector3(size.x - 1, size.y - 1, 0) / 2;
        sprite.Transform.LocalPosition = middle;
        Label.Transform.LocalPosition = middle;
        CheckError();
    }

    public void CheckError()
    {
        var reference = CityEditorParam.GetSubAreaIdByGrid(rect.Start);
        CrossArea = rect.Cells.Any(cell => CityEditorParam.GetSubAreaIdByGrid(cell) != reference);
        if (!CrossArea) SubAreaId = reference;
        UpdateColor();
    }

    /// <summary>Checks again if it covers a cell whose area has changed.</summary>
    public void CheckError(Coord grid)
    {
        if (rect.Contains(grid)) CheckError();
    }

    public void UpdateColor()
    {
        if (CrossArea) sprite.Color = ERROR_COLOR;
        else sprite.Color = CityEditorParam.IsInFocus(SubAreaId) ? data.color : CityEditorParam.Grey;
    }
}
