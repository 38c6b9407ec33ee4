/*
 * Copies the row Count times when it awakes, so Row and the sizes must be set before.
 */
using System.Numerics;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace Samples;

/// <summary>Fills a scroll area's content with numbered copies of a row.</summary>
sealed class RowList : Behaviour
{
    [Setting] public SceneObject? Row { get; set; }
    [Setting] public int Count { get; set; } = 200;
    [Setting] public float Height { get; set; } = 40;

    protected override void Awake()
    {
        var content = (RectTransform)Transform;
        for (var i = 0; i < Count; i++)
        {
            var row = (RectTransform)Row!.Copy(content).Transform;
            row.SceneObject.Name = $"row {i + 1}";
            // Rows go downwards: with a height of 40, "row 4" lies at -120.
            row.AnchoredPosition = new Vector2(0, -i * Height);
            row.Find("label")!.Get<Text>()!.Content = $"Row {i + 1}";
        }
        // Makes the content as tall as its rows, 200 * 40 = 8000 by default.
        content.SizeDelta = new Vector2(0, Count * Height);
    }
}
