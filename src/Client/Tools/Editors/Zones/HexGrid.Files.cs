/*
 * Saves, loads and exports the cells of the grid, with IsFog choosing between squares and
 * hexagons. For squares, the colours go through the town map's rows and the numbers through the
 * data file, so Save writes both and LoadSquares reads both. ReadMap and Read check sizes, names
 * and positions first, and the code that follows relies on this when it indexes rows and cells
 * without checks of its own. Hex2Square turns the hexagons into a ZoneExport, writes its text and
 * draws its runs as bars.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Client.Tools.Editors.Zones;

/// <summary>
/// The zone editor's files. The squares' colours are the rows of the town's map, and their numbers lie in a file beside it.
/// </summary>
sealed partial class HexGrid
{
    const string Folder = "HexMap/Data/", RepeatedColour = "HexMapEditor配置的颜色重复";

    /// <summary>The name of the hexagons' data and export.</summary>
    [Setting] public string fileName { get; set; } = "";

    /// <summary>The file of the squares' numbers.</summary>
    [Setting] public string fogFileName { get; set; } = "";

    [Setting] public float HexSize { get; set; } = HexMetrics.outerRadius;

    /// <summary>Shows when the grid was last saved.</summary>
    [Setting] public Text outputText { get; set; } = null!;

    public string ExportFile => $"{Folder}地图数据导出数值格式_{fileName}.txt";

    /// <summary>
    /// The squares' setting is a whole file name, while the hexagons' one gets the folder and the
    /// extension added.
    /// </summary>
    string DataFile => IsFog ? fogFileName : $"{Folder}{fileName}.json";

    public void Save()
    {
        // Only cells that differ from a blank one are stored: squares with a number, or hexagons
        // with another colour than the default.
        var stored = cells.Where(cell => IsFog ? cell.number != "" : cell.color != defaultColor);
        List<(string, string)> files =
            [(DataFile, RecordFile.Write(new HexGridData { width = _range.Size.x, height = _range.Size.y, dataList = [.. stored] }))];
        if (IsFog)
        {
            // The map holds more than its rows, so it is read again, and one that can't be read is never replaced.
            if (!_hasMap || EditorDesk.Instance.Load(TownMapText.FileName, ReadMap, isReplaceable: false) is not { } map)
            {
                EditorDesk.Instance.Complain(
                    $"Nothing was saved: {TownMapText.FileName} is or was missing or damaged. Mend it by hand, and open the editor again.");
                return;
            }
            // The map joins the list so that both files go to the desk in one call.
            files.Add((TownMapText.FileName, map.WithRows(RowsFor(map))));
        }
        if (EditorDesk.Instance.Save(files)) System_Time_Get();
    }

    /// <summary>Exports the hexagons, and shows the result.</summary>
    public void Hex2Square()
    {
        var palette = Editor.colorInfos;
        // The export looks names up by colour, so two entries with one colour can't be told apart.
        // This is only logged, and the export goes on.
        if (palette.DistinctBy(static entry => entry.color).Count() < palette.Count) Log.Error("editor", RepeatedColour);
        var export = new ZoneExport(cells.Select(cell => (cell.pos, ZoneExport.GetColorName(cell.color, palette))), HexSize);
        if (!EditorDesk.Instance.Export(ExportFile, export.Text)) return;
        // Cells in the default colour were not painted, so losing them is not worth a message.
        var dropped = export.Dropped.Where(entry => entry.Key != ZoneExport.GetColorName(defaultColor, palette))
            .Sum(static entry => entry.Value);
        if (dropped > 0)
            EditorDesk.Instance.Tell($"Wrote {ExportFile}, without {dropped} painted squares that lie outside its board of 75 × 75.");
        DrawSquare(export);
    }

    /// <summary>Whether the squares show the map's rows. If they don't, saving them would wipe the ground out.</summary>
    bool _hasMap;

    /// <summary>
    /// The map comes first, because setting a square from it clears the number. The numbers are
    /// then laid over it, and the colour in their file is ignored in favour of the one already on
    /// the cell.
    /// </summary>
    void LoadSquares()
    {
        if (EditorDesk.Instance.Load(TownMapText.FileName, ReadMap, isReplaceable: false) is { } map)
        {
            _hasMap = true;
            foreach (var (index, cell) in _range.Cells.Index())
            {
                // With three rows, the lowest y takes ^1, the last row, and the highest takes ^3,
                // the first.
                var row = map.Rows[^(cell.y - _range.Start.y + 1)];         // the rows run from north to south
                var ground = map.Legend[row[cell.x - _range.Start.x]];
                // ReadMap has made sure that the palette has this name.
                Set(index, ColorOf(ground)!.Value, "");
            }
        }
        Take(EditorDesk.Instance.Load(DataFile, Read), static (now, _) => now.color);
    }

    /// <summary>
    /// Without data nothing changes. colorOf gets the cell as it is now and the stored one, and
    /// decides which colour stays.
    /// </summary>
    void Take(HexGridData? data, Func<HexGridData.GridData, HexGridData.GridData, Color> colorOf)
    {
        foreach (var stored in data?.dataList ?? [])
        {
            var index = _range.IndexOf(stored.pos.ToCell());
            Set(index, colorOf(cells[index], stored), stored.number ?? "");
        }
    }

    /// <summary>
    /// A cell outside the table is refused here, before Take looks up its index.
    /// </summary>
    HexGridData Read(string text)
    {
        var data = RecordFile.Read<HexGridData>(text);
        foreach (var cell in data.dataList)
            if (!_range.Contains(cell.pos.ToCell())) throw new FormatException($"the cell {cell.pos} lies outside the table");
        return data;
    }

    TownMapText ReadMap(string text)
    {
        var map = new TownMapText(text);
        if (map.Rows.Length != fogheight || map.Rows.Any(row => row?.Length != fogwidth || !row.All(map.Legend.ContainsKey)))
            throw new FormatException($"it needs {fogheight} rows of {fogwidth} signs of its legend");
        // Compared as sets, so order doesn't matter, and two signs may share one kind of ground.
        // RowsFor then writes the first of them.
        if (!map.Legend.Values.ToHashSet().SetEquals(Editor.colorInfos.Select(static entry => entry.colorName)))
            throw new FormatException("its legend doesn't name the kinds of ground that the palette has");
        return map;
    }

    Color? ColorOf(string name) => Editor.colorInfos.Find(entry => entry.colorName == name)?.color;

    /// <summary>
    /// The reverse of LoadSquares: the highest z becomes the first row. Grouping keeps the order of
    /// the cells, so within a row they must be listed by rising x.
    /// </summary>
    IEnumerable<string> RowsFor(TownMapText map) => cells.GroupBy(static cell => cell.pos.z).OrderByDescending(static row => row.Key)
        .Select(row => string.Concat(
            row.Select(cell => map.Legend.First(sign => sign.Value == ZoneExport.GetColorName(cell.color, Editor.colorInfos)).Key)));

    void System_Time_Get() =>
        outputText.Content = string.Create(CultureInfo.InvariantCulture, $"数据名：{fileName}\n时间：{DateTime.Now:HH:mm:ss yyyy/MM/dd}\n保存成功！");

    void DrawSquare(ZoneExport export)
    {
        var canvas = Require<RectTransform>("Square Root/Square Canvas");
        // The loop below keeps only child 0, so the template must be the canvas's first child. The
        // old bars must go at once, because the loop ends only when the child count falls.
        var template = canvas.Require<Image>("templetSquare");
        while (canvas.ChildCount > 1) canvas.Child(canvas.ChildCount - 1).SceneObject.DestroyNow();
        foreach (var (name, runs) in export.linkListDic)
        {
            foreach (var run in runs)
            {
                var bar = template.SceneObject.Copy(canvas).Get<Image>()!;
                // Half a cell lower than the run's first cell: a run of 3 cells from y 4 is placed
                // at 3.5 and stretched by 3.
                bar.Transform.LocalPosition = new Vector3(run.Start.x, run.Start.y - 0.5f, 0);
                bar.Transform.LocalScale = new Vector3(1, run.Size.y, 1);
                bar.Color = ColorOf(name)!.Value;
                bar.SceneObject.Active = true;
            }
        }
    }
}
