/*
 * Wires the editor's controls to the current hex grid and shows one of two modes, squares or
 * hexagons. Try then works through those same controls: it saves without a change, paints in both
 * modes, saves, reopens the editor and compares the files and the packed town with what it
 * painted. Its steps depend on the mode that the step before has left showing.
 */
using System.Collections;
using System.Text;
using Client.Tools.Editors;
using Client.Tools.Editors.CityLayers;
using Client.Tools.Editors.Zones;
using Engine.Routines;
using Engine.UI.Controls;
using Packer.Town;

namespace Samples;

/// <summary>
/// The town's ground as squares, or its areas as hexagons. A headless run paints both, and looks at what the packer makes of it.
/// </summary>
sealed class ZoneEditorShow : TownEditorShow
{
    static readonly string[] s_modes = ["squares", "hexagons"];

    /// <summary>
    /// Looked up at each use, so no handler or step holds on to a grid across the Open in Try.
    /// </summary>
    static HexGrid Grid => HexMapEditor.instance!.hexGrid;

    protected override void OnOpened()
    {
        Control("mode").Get<Dropdown>()!.ValueChanged = ShowMode;
        Control("save").Get<Button>()!.Clicked += static () => Grid.Save();
        Control("reset").Get<Button>()!.Clicked += static () => Grid.RecetData();
        Control("hexagons/export").Get<Button>()!.Clicked += static () => Grid.Hex2Square();
        ShowMode(0);
    }

    void ShowMode(int mode)
    {
        // Hides both modes first, so that just the chosen one shows, whichever was showing before.
        foreach (var name in s_modes)
        {
            Control(name).SceneObject.Active = false;
            Editor.Find(name)!.SceneObject.Active = false;
        }
        Control(s_modes[mode]).SceneObject.Active = true;
        Editor.Find(s_modes[mode])!.SceneObject.Active = true;
    }

    protected override IEnumerator Try()
    {
        yield return SaveBoth();
        var export = Grid.ExportFile;
        string[] files = [TownMapText.FileName, "town.numbers.json", "HexMap/Data/town.json", export];
        Check(AreUnchanged(files), "saving and exporting without a change gave the kept files");

        // SaveBoth has left the hexagons showing, so their palette can be used without choosing
        // the mode.
        yield return Choose("hexagons/palette", "3");
        yield return Stroke(At(-14, 6), At(-14, 6));
        yield return Choose("mode", "squares");
        yield return Choose("squares/palette", "rock");
        yield return Choose("squares/number", "4");
        yield return Stroke(At(-12, -3), At(-12, -3));
        yield return Wait.Seconds(0.3);
        yield return SaveBoth();
        Check(Status.Contains("outside its board"), "the export told of the squares that it dropped");

        // Read before the editor reopens, so that the save after it can be compared with these
        // texts.
        var saved = Array.ConvertAll(files, Read);
        yield return Open();
        Check(Grid.CellAt(At(-12, -3))?.number == "4", "the square kept its number");
        yield return SaveBoth();
        Check(saved.SequenceEqual(files.Select(Read)), "the editor opened on what it had saved");
        Check(Packed.Ground[27, 36] == Terrain.Rock && !Packed.CanWalk(27, 36) && Packed.Areas[25, 45] == 0,
            "the rock reached the ground and the walk grid");

        // Until now the map names another export, so area [25, 45] was 0 above. With the path
        // replaced, it must be the painted 3, while the mirrored [45, 25] stays 0, which would
        // show swapped axes.
        EditorDesk.Project.Write(TownMapText.FileName,
            Encoding.UTF8.GetBytes(Read(TownMapText.FileName).Replace(SubAreaEditor.path_export_grid, export)));
        Check(Packed.Areas[25, 45] == 3 && Packed.Areas[45, 25] == 0, "a map that names the hexagons' export has their areas");
    }

    /// <summary>
    /// Call it with the squares showing: the first click saves in the current mode, and only then
    /// does it change to the hexagons, where it stays.
    /// </summary>
    IEnumerator SaveBoth()
    {
        yield return Click("save");
        yield return Choose("mode", "hexagons");
        yield return Click("save");
        yield return Click("hexagons/export");
    }
}
