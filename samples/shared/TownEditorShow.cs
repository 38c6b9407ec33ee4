using System.Collections;
using System.Numerics;
using Client.Resources.Pools;
using Client.Tools.Editors;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Routines;
using Packer.Town;

namespace Samples;

/// <summary>
/// The base of the editors that lie over the town. They count from its middle, in cells of 1, so it is shown at twice its size.
/// </summary>
abstract class TownEditorShow : EditorShow
{
    /// <summary>Half the width of the town's picture, in cells, and that picture's pixels.</summary>
    const int Reach = 64, Pixels = 2048;

    /// <summary>The map as the packer reads it from the edited files.</summary>
    protected static TownMap Packed => TownMapFile.Read(EditorDesk.Project.PathOf(TownMapText.FileName));

    protected static Vector3 At(float x, float y) => new(x, 0, y);

    /// <summary>
    /// Draws the town once from above, and lays that picture on the ground. A stroke then follows the mouse even on a software renderer.
    /// </summary>
    protected override IEnumerator Prepare()
    {
        Transform? town = null;
        ResMgr.LoadPrefab("ui/scene/town/town", (_, loaded) => town = loaded, null, SceneObject, "town");
        yield return Wait.Until(() => town != null);
        foreach (var unwanted in (string[])["camera", "clouds", "haze"]) town!.Find(unwanted)!.SceneObject.Active = false;
        List<Renderer> renderers = [];
        town!.SceneObject.GetAllBelow(renderers);
        renderers.ForEach(static renderer => renderer.Properties.SetFloat("_Time", 0));         // stills the waves and the wind

        var (camera, picture) = (Camera.Main!, new RenderTexture(Pixels, Pixels));
        var middle = (TownMap.Side / 2 + 0.5f) * TownMap.CellSize;
        camera.Orthographic = true;
        camera.Size = Reach * TownMap.CellSize;
        camera.Background = new Color(0.06f, 0.09f, 0.13f);
        camera.Transform.Position = new Vector3(middle, 40, middle);
        camera.Transform.Euler = new Vector3(90, 0, 0);
        camera.Target = picture;
        camera.Render();
        town!.SceneObject.DestroyNow();

        // The panel covers the screen's right side, and the status line its foot.
        camera.Target = null;
        camera.Size = 45;
        camera.Transform.Position = new Vector3(16, 40, -4);
        var ground = new SceneObject("town's picture") { Transform = { Euler = new Vector3(90, 0, 0) } }.Add<SpriteRenderer>();
        (ground.Sprite, ground.SortingOrder) =
            (new Sprite(picture, new Rect(0, 0, Pixels, Pixels), new Vector2(0.5f), Pixels / (2f * Reach)), -1);
    }
}
