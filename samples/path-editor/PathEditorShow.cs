using System.Collections;
using System.Numerics;
using Client.City.Walkers;
using Client.Resources.Pools;
using Client.Tools.Editors.Paths;
using Engine.Devices;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Packer.Town;

namespace Samples;

/// <summary>
/// The walkers' graph, over the flat city of the scene "yard". A headless run draws on it, and looks at the routes that the packer makes.
/// </summary>
sealed class PathEditorShow : EditorShow
{
    SceneObject? _city;

    protected override IEnumerator Prepare()
    {
        ResMgr.LoadPrefab("ui/editor/flat_city", (_, loaded) => _city = loaded?.SceneObject, null, SceneObject);
        yield return Wait.Until(() => _city != null);

        // The editor brings its own camera, which draws below the UI.
        _city!.Active = false;
        var camera = Camera.Main!;
        camera.SceneObject.Tag = default;
        camera.Clear = ClearMode.Depth;
        camera.CullingMask = 0;
    }

    protected override void OnOpened() => _city!.Copy(Editor.Find("flat")).Active = true;

    Vector3 At(float x, float y) => Editor.Find("flat")!.ToWorld(new Vector3(x, y, 0));

    protected override IEnumerator Try()
    {
        yield return Save();
        Check(AreUnchanged(PathGraphFile.FileName), "saving without a change gave the kept file");

        yield return Tap(-420, -280);               // selects point 9
        yield return Tap(-560, -220);               // a chain of two new points
        yield return Tap(-560, -100);
        Input.Post(InputEvent.Keys(InputKind.KeyDown, Key.Control));
        // One join; the other two are ignored.
        foreach (var (x, y) in ((float, float)[])[(-420, -80), (-420, -80), (-560, -100)]) yield return Tap(x, y);
        Input.Post(InputEvent.Keys(InputKind.KeyUp, Key.Control));
        yield return Stroke(At(-560, -220), At(-600, -250));
        yield return Stroke(At(0, -180), At(0, -180));
        yield return Tap(0, -180);                  // the second of a double click deletes point 6
        Check(Status.Contains("railway"), "the deletion warned of points that changed sides");
        yield return Save();

        var text = Read(PathGraphFile.FileName);
        var graph = PathGraphFile.Parse(text);
        Check(graph.Points.Count == 15 && Vector3.Distance(graph.Points[13], new Vector3(-600, -250, 0)) < 0.1f,
            "one point went, two came, and one of them was moved");
        Check(graph.Edges.Count == 17 && graph.Edges[^3..] is [(14, 8), (15, 14), (2, 15)], "the edges have the new numbers");
        yield return Open();
        yield return Save();
        Check(Read(PathGraphFile.FileName) == text, "the editor opened on what it had saved");

        var scene = WalkerGraph.Of(1, graph, new() { [103] = [420, 20, 0] }).ToScene();
        var walkers = new PathFinder(scene);
        Check(scene.build_pos_point_idx is [{ point_idx: 11 }], "the entrance followed its point");
        Check(Enumerable.Range(1, 4).Any(walker => walkers.GetPathList(walker, 2, -1, false, out _, out _).Contains(graph.Points[13])),
            "a walker takes the new way");
    }

    /// <summary>Clicks, and waits so long that the next click isn't a double one.</summary>
    IEnumerator Tap(float x, float y)
    {
        yield return Stroke(At(x, y), At(x, y));
        yield return Wait.Seconds(0.4);
    }

    static IEnumerator Save() => Drag(new Vector2(90, Screen.Height - 32), Vector2.Zero);
}
