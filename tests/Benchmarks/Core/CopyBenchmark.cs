using System.Numerics;
using System.Text;
using Benchmarks.Measuring;
using Engine;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;

namespace Benchmarks.Core;

/// <summary>Copies a window of 300 objects: 23 rows with 12 parts each.</summary>
static class CopyBenchmark
{
    const int Windows = 10;

    /// <summary>Stands for a control of a window.</summary>
    sealed class Part : Behaviour
    {
        [Setting] public string Text { get; set; } = "";
        [Setting] public int Size { get; set; }
        [Setting] public Color Color { get; set; }
        [Setting] public Part? Target { get; set; }
    }

    public static void Run()
    {
        Host.Start(new HostOptions());
        var template = TemplateReader.Read("window", Encoding.UTF8.GetBytes(Json()))!;
        var copies = new SceneObject("copies");
        Ratio.Print("copy a window of 300 objects, against building it with new",
            () => Repeat(() => template.Copy(copies.Transform)),
            () => Repeat(() => Build(copies.Transform)),
            () =>
            {
                while (copies.Transform.ChildCount > 0) copies.Transform.Child(0).SceneObject.DestroyNow();
            });
        Host.Stop();

        static void Repeat(Action make)
        {
            for (var i = 0; i < Windows; i++) make();
        }
    }

    static string Json()
    {
        var rows = string.Join(",", Enumerable.Range(0, 23).Select(i => $$"""
            { "name": "row{{i}}", "Transform": { "LocalPosition": [0, {{i}}, 0] }, "SpriteRenderer": { "Color": "red", "SortingOrder": 3 }, "children": [
                {{string.Join(",", Enumerable.Range(0, 12).Select(j => $$"""
                { "name": "part{{j}}", "Transform": { "LocalPosition": [{{j}}, 0, 0] }, "Part": { "Text": "label", "Size": {{j}}, "Color": "blue", "Target": "row{{i}}/part0" } }
                """))}} ] }
            """));
        return $$"""{ "name": "window", "children": [{{rows}}] }""";
    }

    static void Build(Transform parent)
    {
        var window = new SceneObject("window", parent);
        for (var i = 0; i < 23; i++)
        {
            var row = new SceneObject("row", window.Transform);
            row.Transform.LocalPosition = new Vector3(0, i, 0);
            var picture = row.Add<SpriteRenderer>();
            picture.Color = new Color(1, 0, 0);
            picture.SortingOrder = 3;
            Part? first = null;
            for (var j = 0; j < 12; j++)
            {
                var item = new SceneObject("part", row.Transform);
                item.Transform.LocalPosition = new Vector3(j, 0, 0);
                var part = item.Add<Part>();
                part.Text = "label";
                part.Size = j;
                part.Color = new Color(0, 0, 1);
                first ??= part;
                part.Target = first;
            }
        }
    }
}
