/*
 * Drives the world map's fog helpers through rounds, each begun by calling the script's Next
 * function. The coroutine then lets two seconds pass and waits until the rhombus fog is no longer
 * busy, because CheckRound reads mask textures and positions that are still changing before that.
 * With a window the loop has no end, so the code after it runs only headless, once three rounds
 * have passed.
 */
using System.Collections;
using Client.WorldMap.Fog;
using Engine.Drawing;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;

namespace Samples;

/// <summary>
/// Shows the world map's helpers that the sample game doesn't use, and changes them every two seconds. A headless run checks three rounds.
/// </summary>
sealed class FogsShow : WindowShow
{
    static Transform Stage => Scene.Find("fogs_scene/stage")!.Transform;

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        AssetUpdate.LoadLooks();
        RunScript("fogs");
        for (var round = 1; !IsHeadless || round <= 3; round++)
        {
            Script<LuaFunction>("Next").Call();
            yield return Wait.Seconds(2);
            yield return Wait.Until(static () => !Stage.Require<RhombusGridFog>("rhombus").IsBusy);
            if (IsHeadless) CheckRound(round);
        }

        var shapes = Stage.Require<WorldMapFogNew>("blocks").Bricks.bricks.SelectMany(column => column)
            .Select(brick => brick.type).Distinct();
        Check(shapes.Count() == 5, "the block fog shows all five shapes");
        Check(Drawn("hive").Count(renderer => ((SpriteRenderer)renderer).Sprite?.Name == "worldmap_hive_line") == 12,
            "the hive has a line on each of its twelve outer edges");
        Sample.End();
    }

    void CheckRound(int round)
    {
        // Each cell of the rhombus fog covers about four and a half pixels.
        var clear = MaskOf("rhombus", "_MaskTex").Data.Count(alpha => alpha < 128) / 4.52f / ((11 + 15 * round) * 51);
        Check(clear is > 0.9f and < 1.2f, $"the rhombus fog is clear over its cells, and not over {clear} times their area");
        Check(MaskOf("blocks", "_ExploredTex").GetPixel(20 + 14 * round, 12) is { A: 0, B: 1 }, "the block fog knows which cells are new");
        Check(MaskOf("range/cover", "_MaskTex").Data.Count(alpha => alpha == 0) == (2 + round) * 4 * 25,
            "the explore range is open over its cells");

        var slots = Enumerable.Range(1, 3).Select(slot => Stage.Find($"slots/{slot}")!).ToList();
        // The slots are filled from the last to the first: round 1 looks at index 2, which is slot
        // 3, and round 3 at slot 1. The index is valid for rounds 1 to 3 only.
        Check(slots.TrueForAll(slot => slot.ChildCount == 1) && slots[3 - round].Child(0).Name == "camp", "each slot shows its one object");
        Check(Stage.Find("pool")!.ChildCount <= 6, "displaced objects are used again");
        // The outline's centre must lie near X 3.7, 4.2 and 4.7 in rounds 1, 2 and 3.
        Check(Math.Abs(Stage.Require<MeshRenderer>("outline").Bounds.Center.X - 4.2f - 0.5f * (round - 2)) < 0.05f,
            "the outline has moved");
    }

    static Texture MaskOf(string path, string name) => Stage.Require<Renderer>(path).Material.Get(name).Texture!;

    static List<Renderer> Drawn(string path)
    {
        List<Renderer> found = [];
        Stage.Find(path)!.SceneObject.GetAllBelow(found);
        return found;
    }
}
