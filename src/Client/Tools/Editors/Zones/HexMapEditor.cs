using System.Collections;
using System.Numerics;
using Client.UI.Framework;
using Engine;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Meshes;

namespace Client.Tools.Editors.Zones;

/// <summary>The zone editor's brush and palette. The left button paints, and the right one takes up a cell's colour and number.</summary>
sealed class HexMapEditor : Behaviour
{
    public const string WheelAxis = "Mouse ScrollWheel";

    const float LeastRadius = 0.1f, GreatestRadius = 2;

    readonly Random _spray = new();
    bool isGeneratingRays;

    /// <summary>The editor that is in use.</summary>
    public static HexMapEditor? instance { get; private set; }

    [Setting] public HexGrid hexGrid { get; set; } = null!;
    [Setting] public List<ColorInfo> colorInfos { get; set; } = [];

    /// <summary>Lists the palette's names, beside a picture of the chosen colour.</summary>
    [Setting] public Dropdown Palette { get; set; } = null!;
    [Setting] public Image Swatch { get; set; } = null!;

    /// <summary>The numbers that squares can get; the first option is none. Hexagons have no such list.</summary>
    [Setting] public Dropdown? drop { get; set; }

    /// <summary>A ring of radius 1 on the ground, which shows the squares' brush.</summary>
    [Setting] public Transform? circleImage { get; set; }

    [Setting] public float circleRadius { get; set; } = 10;

    /// <summary>How many points one spray paints, one in each frame.</summary>
    [Setting] public int RayCount { get; set; } = 5;

    public Color activeColor { get; private set; }
    public string number { get; private set; } = "";

    public static HexMapEditor? GetInstance() => instance;

    public void SelectColor(int index)
    {
        Palette.Value = index;
        activeColor = colorInfos[index].color;
        Swatch.Color = activeColor;
    }

    /// <summary>The number list's handler.</summary>
    public void Change(int index) => number = drop!.Options[index];

    /// <summary>Takes up the colour and number of the cell at a point. A colour that the palette lacks changes nothing.</summary>
    public void CopyData(Vector3 position)
    {
        if (hexGrid.CellAt(position) is not { } cell || FindColorIndex(cell.color) is not (>= 0 and var index)) return;
        SelectColor(index);
        drop?.Value = FindNumberIndex(cell.number);
    }

    protected override void Awake()
    {
        Palette.Options = colorInfos.ConvertAll(static entry => entry.colorName);
        Palette.ValueChanged = SelectColor;
        SelectColor(Math.Min(1, colorInfos.Count - 1));
        drop?.ValueChanged = Change;
    }

    protected override void OnEnable()
    {
        instance = this;
        isGeneratingRays = false;
    }

    protected override void Step()
    {
        var point = EditorDesk.PlaneRayCast(Input.Pointer);
        var isOnGrid = hexGrid.CellAt(point) != null && !ZVUIManager.HasPointerDataOverUI();
        if (circleImage != null) UpdateCircle(point, isOnGrid);
        if (!isOnGrid) return;
        if (Input.ButtonDown(1)) CopyData(point);
        if (!Input.ButtonHeld(0) && !Input.ButtonDown(0)) return;
        if (!hexGrid.IsFog) hexGrid.ColorCell(point, activeColor);
        else if (!isGeneratingRays) StartRoutine(GenerateCircularRaysAsync(point));
    }

    int FindColorIndex(Color color) =>
        colorInfos.FindIndex(entry => Vector4.DistanceSquared(entry.color.ToVector(), color.ToVector()) < 1e-10f);

    int FindNumberIndex(string text) => Math.Max(drop!.Options.IndexOf(text), 0);

    void UpdateCircle(Vector3 point, bool isShown)
    {
        if (Input.KeyHeld(Key.Control))
            circleRadius = Math.Clamp(circleRadius + Input.Axis(WheelAxis) * LeastRadius, LeastRadius, GreatestRadius);
        circleImage!.SceneObject.Active = isShown;
        circleImage.Position = point;
        circleImage.LocalScale = new Vector3(circleRadius);
    }

    /// <summary>Sprays from the middle outwards, in random directions.</summary>
    IEnumerator GenerateCircularRaysAsync(Vector3 centre)
    {
        isGeneratingRays = true;
        for (var i = 0; i < RayCount; i++)
        {
            var (sin, cos) = float.SinCosPi(2 * _spray.NextSingle());
            hexGrid.ColorFogCell(centre + MathF.Sqrt(i / MathF.Max(RayCount - 1, 1)) * circleRadius * new Vector3(cos, 0, sin),
                activeColor, number);
            yield return null;
        }
        isGeneratingRays = false;
    }
}
