/*
 * Measures two costs of a window that Json writes as a template. RunCopy compares copying the
 * template with parsing its JSON and with building the objects from it; RunLayout compares layout
 * passes, with and without a prepared tree, with a plain walk over the rectangles. Both start the
 * host before they read the template and stop it at the end.
 */
using System.Numerics;
using System.Text;
using System.Text.Json;
using Benchmarks.Measuring;
using Client.UI.Widgets.Layout;
using Engine;
using Engine.Content;
using Engine.Objects;
using Engine.UI.Layout;

namespace Benchmarks.Drawn;

/// <summary>Windows made of rows of ten objects: a picture with its layout, and nine labels that flow in it.</summary>
static class WindowBenchmark
{
    public static void RunCopy()
    {
        Host.Start(new HostOptions());
        var json = Json(rows: 50);
        var template = TemplateReader.Read("window", json)!;
        // Shared by the timed actions and the clean-up action that destroys the last result. A
        // timed action must store its object here, or it would outlive its run.
        SceneObject? copy = null;
        Ratio.Print("copy a window of 500 objects, against JsonDocument.Parse of its template",
            () => copy = template.Copy(), () => JsonDocument.Parse(json).Dispose(), () => copy?.DestroyNow());
        Ratio.Print("the same, against building it from its template's JSON",
            () => copy = template.Copy(), Build, () => copy?.DestroyNow());
        Host.Stop();

        void Build()
        {
            copy = TemplateReader.Read("window", json)!;
            copy.Wake();
        }
    }

    public static void RunLayout()
    {
        Host.Start(new HostOptions());
        var window = (RectTransform)TemplateReader.Read("window", Json(rows: 30))!.Copy().Transform;
        var tree = new ZVUILayoutTree();
        // Fills the tree once, outside the timing. The first comparison reuses it for each pass,
        // while the second hands UpdateView the window itself.
        ZVUILayout.GetLayoutTree(window, tree);
        Ratio.Print("lay out 300 nodes 100 times from the cached tree, against reading their rectangles",
            () => Repeat(() => ZVUILayout.UpdateView(tree)), () => Repeat(() => Read(window)));
        Ratio.Print("the same without the cached tree", () => Repeat(() => ZVUILayout.UpdateView(window)),
            () => Repeat(() => Read(window)));
        Host.Stop();

        static void Repeat(Action pass)
        {
            for (var i = 0; i < 100; i++) pass();
        }
    }

    /// <summary>
    /// Adds up the layout values of a rectangle and its descendants, and the sum carries the reads
    /// up through the recursion. The cast requires that the children, at whatever depth, have a
    /// RectTransform.
    /// </summary>
    static Vector2 Read(RectTransform rect)
    {
        var sum = rect.Rect.Size + rect.AnchoredPosition + rect.AnchorMin + rect.Pivot;
        for (var i = 0; i < rect.ChildCount; i++) sum += Read((RectTransform)rect.Child(i));
        return sum;
    }

    /// <summary>
    /// A row and its nine labels make ten objects, so 50 rows give 500 and 30 give 300, the window
    /// itself not counted. In these raw strings double braces insert a value and single ones belong
    /// to the JSON.
    /// </summary>
    static byte[] Json(int rows)
    {
        const string Label = """
            { "name": "label", "RectTransform": { "SizeDelta": [120, 24] }, "Text": { "Content": "Bread", "FontSize": 20 }, "ZVUILayout": { "align": "Auto" } }
            """;
        var row = $$"""
            { "name": "row", "RectTransform": { "SizeDelta": [600, 0] }, "Image": { "Color": "navy" },
              "ZVUILayout": { "align": "Auto", "autoHeight": true, "childSpacing": [8, 8], "padding": { "left": 8, "top": 8 } },
              "children": [{{string.Join(',', Enumerable.Repeat(Label, 9))}}] }
            """;
        return Encoding.UTF8.GetBytes($$"""
            { "name": "window", "RectTransform": { "SizeDelta": [1334, 750] }, "Canvas": {}, "ZVUILayout": {}, "children": [{{string.Join(',', Enumerable.Repeat(row, rows))}}] }
            """);
    }
}
