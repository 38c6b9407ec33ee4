/*
 * Measures whole frames of pages that differ in one respect: three paused model views or none, and
 * particles with or without a ParticleGraphic. Measure starts the UI manager in a headless stage,
 * lets a callback fill a page below the Loading node, and returns Frame as the work to be timed.
 */
using Benchmarks.Measuring;
using Client.UI.Framework;
using Client.UI.Framework.Models;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Engine.Particles;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Benchmarks.Drawn;

/// <summary>Frames with model views that nobody sees, and with particles as part of a canvas.</summary>
static class WidgetBenchmark
{
    public static void Run()
    {
        FrameTime.Print("A window with three hidden model views, against one without", Measure(page => AddViews(page, 3)),
            Measure(page => AddViews(page, 0)));
        FrameTime.Print("1,000 particles drawn as UI, against the same drawn by their emitter", Measure(page => AddSparks(page, true)),
            Measure(page => AddSparks(page, false)));
    }

    static double Measure(Action<Transform> fill) => Stage.Headless(() =>
    {
        ZVUIManager.Init(null);
        fill(RectTransform.Create("page", ZVUIManager.root!.Find("Loading")));
        return Frame;
    });

    static void Frame()
    {
        // The clock moves by a fixed sixtieth of a second, so the particles' progress doesn't
        // depend on how fast the frames run.
        Clock.Advance(1.0 / 60);
        Host.RunFrame();
    }

    static void AddViews(Transform page, int count)
    {
        // These pictures stand on the page with and without views, so the difference between the
        // two measurements comes from the views.
        for (var i = 0; i < 200; i++) RectTransform.Create("picture", page).SceneObject.Add<Image>();
        ZVUIUtils.SetLayer(page.SceneObject, Layers.UI);
        for (var i = 0; i < count; i++)
        {
            var view = new SceneObject("model", page).Add<ModelRenderController>();
            view.textureTrans = RectTransform.Create("view", page);
            view.Refresh();
            view.Pause();
        }
    }

    static void AddSparks(Transform page, bool asUI)
    {
        page.SceneObject.Layer = Layers.UI;
        var sparks = new SceneObject("sparks", page) { Layer = Layers.UI }.Add<ParticleEmitter>();
        sparks.Rate = 1000;
        sparks.Lifetime = 1;
        if (asUI) page.SceneObject.Add<ParticleGraphic>();
        // 120 frames are two seconds of engine time, twice a particle's lifetime. At 1,000
        // particles a second that live for one second, about 1,000 should be alive by then; fewer
        // than 900 stops the benchmark, because its title would be untrue.
        for (var i = 0; i < 120; i++) Frame();
        if (sparks.Count < 900) throw new InvalidOperationException($"Only {sparks.Count} particles live");
    }
}
