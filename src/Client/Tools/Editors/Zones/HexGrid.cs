using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Controls;

namespace Client.Tools.Editors.Zones;

/// <summary>
/// The zone editor's cells and camera. With IsFog the cells are numbered squares, which are the ground of the town's map; otherwise they
/// are hexagons, which are exported as areas. HexGrid.Files.cs loads, saves and exports them.
/// </summary>
sealed partial class HexGrid : Behaviour
{
    CellRange _range;

    /// <summary>By their indices in the range.</summary>
    HexGridData.GridData[] cells = [];

    TileMesh _mesh = null!;
    (float X, float Value) _opacityPress;

    [Setting] public bool IsFog { get; set; }

    // The size of the grid of hexagons, and of the grid of squares.
    [Setting] public int width { get; set; } = 6;
    [Setting] public int height { get; set; } = 6;
    [Setting] public int fogwidth { get; set; } = 79;
    [Setting] public int fogheight { get; set; } = 79;

    [Setting] public Color defaultColor { get; set; } = Color.White;

    /// <summary>The opacity of the cells.</summary>
    [Setting] public float transparent { get; set; } = 0.7f;

    [Setting] public float dragSpeed { get; set; } = 30;
    [Setting] public float zoomSpeed { get; set; } = 10;

    /// <summary>How much a drag with the right button changes the opacity, for each pixel.</summary>
    [Setting] public float sensitivity { get; set; } = 0.01f;

    [Setting] public CellLabels Labels { get; set; } = null!;
    [Setting] public Slider OpacitySlider { get; set; } = null!;
    [Setting] public HexMapEditor Editor { get; set; } = null!;

    /// <summary>The cell at a point of the world; null outside the table.</summary>
    public HexGridData.GridData? CellAt(Vector3 position) => IndexAt(position) is >= 0 and var index ? cells[index] : null;

    public void ColorCell(Vector3 position, Color color) => ColorFogCell(position, color, "");

    public void ColorFogCell(Vector3 position, Color color, string number)
    {
        if (IndexAt(position) is >= 0 and var index) Set(index, color, number);
    }

    /// <summary>Makes all cells plain.</summary>
    public void RecetData()
    {
        for (var i = 0; i < cells.Length; i++) Set(i, defaultColor, "");
    }

    /// <summary>The opacity slider's handler.</summary>
    public void Change(float opacity)
    {
        transparent = opacity;
        Labels.SceneObject.GetOrAdd<CanvasGroup>().Alpha = opacity;
        _mesh.Opacity = opacity;
    }

    protected override void Awake()
    {
        _range = IsFog ? CellRange.Centred(fogwidth, fogheight) : CellRange.Centred(width, height);
        cells = [.. _range.Cells.Select(static cell => new HexGridData.GridData(HexCoordinates.FromOffsetCoordinates(cell), default))];
        _mesh = Require<TileMesh>(IsFog ? "Fog Mesh" : "Hex Mesh");
        _mesh.Triangulate(cells.Select(cell => PlaceOf(cell.pos)));
        RecetData();
        if (IsFog) LoadSquares();
        else Take(EditorDesk.Instance.Load(DataFile, Read), static (_, stored) => stored.color);
    }

    protected override void OnEnable()
    {
        OpacitySlider.ValueChanged = Change;
        OpacitySlider.SetSilently(transparent);
        Change(transparent);
    }

    protected override void Step()
    {
        if (Camera.Main is not { } camera) return;
        if (Input.ButtonHeld(2))
            camera.Transform.Position -= camera.Transform.DirectionToWorld(new Vector3(Input.Movement / camera.PictureSize * dragSpeed, 0));
        if (!Input.KeyHeld(Key.Control)) camera.Size = MathF.Max(1, camera.Size - Input.Axis(HexMapEditor.WheelAxis) * zoomSpeed);
        SetOpacity();
    }

    void SetOpacity()
    {
        if (Input.ButtonDown(1)) _opacityPress = (Input.Pointer.X, OpacitySlider.Value);
        else if (Input.ButtonHeld(1)) OpacitySlider.Value = _opacityPress.Value + (Input.Pointer.X - _opacityPress.X) * sensitivity;
    }

    int IndexAt(Vector3 position)
    {
        var place = Transform.ToLocal(position);
        var cell = IsFog ? HexCoordinates.FromSquarePosition(place) : HexCoordinates.FromPosition(place);
        return _range.IndexOf(cell.ToCell());
    }

    Vector3 PlaceOf(HexCoordinates cell)
    {
        var flat = IsFog ? new Vector2(cell.x, cell.z) : cell.GetCenterWorldPos(HexMetrics.outerRadius);
        return new Vector3(flat.X, 0, flat.Y);
    }

    void Set(int index, Color color, string number)
    {
        var cell = cells[index] with { color = color, number = number };
        if (cell == cells[index]) return;
        cells[index] = cell;
        _mesh.TriangulateOne(index, color);
        if (IsFog || Labels[index] == null) Labels.Set(index, PlaceOf(cell.pos), IsFog ? number : cell.pos.ToStringNumberic());
    }
}
