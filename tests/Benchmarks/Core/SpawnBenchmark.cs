using System.Numerics;
using Benchmarks.Measuring;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Benchmarks.Core;

/// <summary>
/// A scene of 20,000 objects that gets a new one in each frame, at a random place in its tree. No GPU, so only the engine counts.
/// </summary>
static class SpawnBenchmark
{
    const int Groups = 100, Frames = 20;

    public static void Run()
    {
        Compare("a new sprite a frame among 18,000 sprites and 2,000 pictures", sprites: 18_000, pictures: 2_000, addPictures: false);
        Compare("a new picture a frame among the same", sprites: 18_000, pictures: 2_000, addPictures: true);
        // This ratio can't reach the others': an idle frame of 20,000 pictures takes only some 6 µs, less than making any object. The new
        // picture adds about 10 µs, for the object itself and for rebuilding its block of the canvas.
        Compare("a new picture a frame among 20,000 pictures", sprites: 0, pictures: 20_000, addPictures: true);
    }

    static void Compare(string what, int sprites, int pictures, bool addPictures)
    {
        Host.Start(new HostOptions());
        var canvas = new SampleCanvas();
        var panels = canvas.AddImages(Groups);
        var groups = Array.ConvertAll(panels, _ => new SceneObject("group").Transform);
        for (var i = 0; i < sprites; i++) AddSprite(i);
        for (var i = Groups; i < pictures; i++) AddPicture(i);
        var added = new List<Component>();
        var random = new Random(1);
        Ratio.PrintMainThread($"{what}, against {Frames} frames without", () =>
        {
            for (var i = 0; i < Frames; i++)
            {
                added.Add(addPictures ? AddPicture(random.Next(20_000)) : AddSprite(random.Next(20_000)));
                Host.RunFrame();
            }
        }, () =>
        {
            for (var i = 0; i < Frames; i++) Host.RunFrame();
        }, () =>
        {
            foreach (var item in added) item.SceneObject.DestroyNow();
            added.Clear();
            Host.RunFrame();
        });
        Host.Stop();

        Component AddPicture(int number) => canvas.AddImage(number, panels[number % Groups].Transform);

        Component AddSprite(int number)
        {
            var renderer = new SceneObject("sprite", groups[number * Groups / 20_000]).Add<SpriteRenderer>();
            renderer.Sprite = canvas.Sprite;
            renderer.Transform.LocalPosition = new Vector3(SampleCanvas.Place(number) / 2, 0);
            return renderer;
        }
    }
}
