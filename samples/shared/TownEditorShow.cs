using System.Collections;
using System.Numerics;
using Client.Common;
using Client.Resources;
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
    const int HalfSide = 64, Pixels = 2048;

    const string TownPath = "ui/scene/town/town";

    /// <summary>The map as the packer reads it from the edited files.</summary>
    protected static TownMap Packed => TownMapFile.Read(EditorDesk.Project.PathOf(TownMapText.FileName));

    protected static Vector3 At(float x, float y) => new(x, 0, y);

    protected override IEnumerator Prepare()
    {
        EditorDesk.FindMistake = FindMistake;
        var camera = Camera.Main!;
        camera.Orthographic = true;
        camera.Background = new Color(0.06f, 0.09f, 0.13f);
        camera.Transform.Euler = new Vector3(90, 0, 0);
        // The sample server leaves out a town whose map has a mistake, which can still be mended without seeing the ground.
        if (AssetUpdateManager.HasAssetKey("ui", BundleFile.NameOf(TownPath))) yield return LayPicture(camera);

        // The panel covers the screen's right side, and the status line its foot.
        camera.Size = 45;
        camera.Transform.Position = new Vector3(16, 40, -4);
    }

    static string? FindMistake()
    {
        try
        {
            _ = Packed;
            return null;
        }
        catch (FormatException mistake)
        {
            return mistake.Message;
        }
    }

    /// <summary>
    /// Draws the town once from above, and lays that picture on the ground. A stroke then follows the mouse even on a software renderer.
    /// </summary>
    IEnumerator LayPicture(Camera camera)
    {
        Transform? town = null;
        ResMgr.LoadPrefab(TownPath, (_, loaded) => town = loaded, null, SceneObject, "town");
        yield return Wait.Until(() => town != null);
        foreach (var unwanted in (string[])["camera", "clouds", "haze"]) town!.Find(unwanted)!.SceneObject.Active = false;
        // The waves and the wind stand still.
        foreach (var renderer in new Each<Renderer>(town, Reach.Active)) renderer.Properties.SetFloat("_Time", 0);

        var picture = new RenderTexture(Pixels, Pixels);
        var middle = (TownMap.Side / 2 + 0.5f) * TownMap.CellSize;
        camera.Size = HalfSide * TownMap.CellSize;
        camera.Transform.Position = new Vector3(middle, 40, middle);
        camera.Target = picture;
        camera.Render();
        camera.Target = null;
        town!.SceneObject.DestroyNow();

        var ground = new SceneObject("town's picture") { Transform = { Euler = new Vector3(90, 0, 0) } }.Add<SpriteRenderer>();
        ground.Sprite = new Sprite(picture, new Rect(0, 0, Pixels, Pixels), new Vector2(0.5f), Pixels / (2f * HalfSide));
        ground.SortingOrder = -1;
    }
}
