/*
 * Works the town editor through its own controls, layer by layer, and compares files and the
 * packed map with what the strokes should give. Try first shows that saving without a change keeps
 * the files as they are, then edits areas, buildings and gems, with some input that must be
 * refused. At the end it saves, reopens the editor and exports again, and looks at single cells of
 * the packed map.
 */
using System.Collections;
using Client.Tools.Editors.CityLayers;

namespace Samples;

/// <summary>The town's areas, buildings and gems. A headless run changes one of each, and looks at what the packer makes of it.</summary>
sealed class CityEditorShow : TownEditorShow
{
    /// <summary>
    /// An editor file and its export for each of the three layers. The comparisons before the first
    /// edit and after reopening cover all six.
    /// </summary>
    static readonly string[] s_files =
        [SubAreaEditor.path, SubAreaEditor.path_export_grid, CityBuildingEditor.path, CityBuildingEditor.path_export, CityHexGemEditor.path,
            CityHexGemEditor.path_export];

    protected override IEnumerator Try()
    {
        yield return SaveAndExport();
        Check(AreUnchanged(s_files), "saving and exporting without a change gave the kept files");

        yield return Choose("layer", "分区层");
        // The id 1 stands here twice, which the editor has to refuse.
        yield return Enter("Ids", "0, 1, 1");
        Check(Status.Contains("twice"), "a duplicate id was refused");
        yield return Choose("area", "2");
        yield return Stroke(At(-18, -33), At(-6, -33));

        yield return Choose("layer", "建筑层");
        yield return Stroke(At(10, -4), At(-4, 10));
        yield return Click("export");
        Check(Status.Contains("1 hall, ") && Status.Contains("market"), "the export named the buildings that overlap");
        yield return Stroke(At(4, 17), At(22, -3));
        yield return Click("export");
        // A refused export must also leave the file of the last good one alone.
        Check(Status.Contains("'market' stands on a tree") && AreUnchanged(CityBuildingEditor.path_export),
            $"a building on a tree wasn't exported: {Status}");
        yield return Stroke(At(26, 0), At(3, -16));
        yield return Click("export");
        Check(Status.Contains("stands on the ornament 'wheat', at the city editor's cell 6, -16")
            && AreUnchanged(CityBuildingEditor.path_export),
            $"a building on the wheat field wasn't exported: {Status}");
        // Takes the market off the wheat to free ground. Without this the SaveAndExport below
        // would fail, since it wants "Wrote" from every layer.
        yield return Stroke(At(4, -15), At(8, -6));

        yield return Choose("layer", "宝石层");
        yield return Stroke(At(-12, 0), At(-12, 0));
        yield return Enter("Type", "tall");
        Check(Status.Contains("no whole number"), "a value that can't be read was refused");
        yield return Enter("Type", "0");
        yield return SaveAndExport();

        // Reads the texts at once, so they are those from before the editor is reopened and writes
        // the files again.
        var saved = Array.ConvertAll(s_files, Read);
        yield return Open();
        yield return SaveAndExport();
        Check(saved.SequenceEqual(s_files.Select(Read)), "the editor opened on what it had saved");

        var map = Packed;
        // The second half swaps the two indices, so a map with its axes exchanged would fail.
        Check(map.Areas[27, 6] == 2 && map.Areas[6, 27] == 0, "the painted area reached the map");
        Check(map.Buildings.Exists(static building => building is { Id: "market", Plot: { X: 47, Z: 33 } }), "the market moved");
        // The neighbouring cell has to stay free, which shows that the tree blocks no more than
        // its place.
        Check(!map.CanWalk(27, 39) && map.CanWalk(28, 39), "the new tree blocks its cell");
    }

    /// <summary>
    /// Saves once, then exports layer after layer. It leaves the last layer chosen, so an edit
    /// after it has to choose its own first.
    /// </summary>
    IEnumerator SaveAndExport()
    {
        yield return Click("save");
        foreach (var layer in Enum.GetNames<CityEditorLayer>())
        {
            yield return Choose("layer", layer);
            yield return Click("export");
            Check(Status.StartsWith("Wrote", StringComparison.Ordinal), $"the layer {layer} was exported, but: {Status}");
        }
    }
}
