using Client.Common;
using Client.Diagnostics;
using Client.UI.Widgets;
using Engine.Objects;
using Engine.UI.Texts;

namespace Client.UI.Framework;

/// <summary>The first text or progress bar in a tree, searched depth first. Inactive objects count.</summary>
static partial class ZVUIUtils
{
    public static string GetLabel(Transform? trans) => First<Text>(trans)?.Content ?? "";

    public static void SetLabel(Transform? trans, string? label) => First<Text>(trans)?.Content = label ?? "";

    /// <summary>Replaces every text in the tree by a placeholder.</summary>
    public static void CleanText(SceneObject? go)
    {
        if (go == null) return;
        foreach (var text in new Each<Text>(go.Transform, Reach.All)) text.Content = "xxx";
    }

    public static float GetSlider(Transform? root) => FirstSlider<ZVUIProgressBar>(root)?.Value ?? 0;

    public static void SetSlider(Transform? root, float val) => FirstSlider<ZVUIProgressBar>(root)?.Value = val;

    /// <summary>Util.GetOneWidget, without its error for a missing root.</summary>
    internal static T? First<T>(Transform? root) where T : class => root == null ? null : Util.GetOneWidget<T>(root);

    /// <summary>A root without a slider is an error; a missing root is not.</summary>
    internal static T? FirstSlider<T>(Transform? root) where T : class
    {
        var slider = First<T>(root);
        if (slider is null && root != null) Debuger.LogError("[SetSliderValue]: slider not exist.");
        return slider;
    }
}
