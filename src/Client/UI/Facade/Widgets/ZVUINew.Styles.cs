/*
 * Restyles objects that are already in the UI, finding the component through the class's shared
 * lookups and changing nothing where it is absent. SetStyle does the main work: it splits a style
 * into word and colour, then sets the graphic's colour and, for pictures, its material.
 * SetDisplayStyle repeats that down a hierarchy. The grey material is the only state kept here,
 * loaded once and shared by the pictures that turn gray.
 */
using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Client.UI.Framework;
using Client.UI.Framework.Older;
using Client.UI.Kit;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lines;
using Engine.Objects;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Client.UI.Facade;

// Display styles, colours, lines and outlines. Colours are HTML texts; one that doesn't parse is transparent black, except in SetColor.
static partial class ZVUINew
{
    /// <summary>The material that draws a picture without its colours.</summary>
    internal static Material? Graphics_Grey
    {
        get
        {
            // Loads at first use; if the load gives null, the next read tries again.
            if (field == null) field = BuiltIn.Load<Material>("Materials/UGUI_Grey");
            return field;
        }
    }

    /// <summary>
    /// Reading the property is what triggers the load, so calling this early spares the first
    /// "gray" picture the wait.
    /// </summary>
    public static void LoadGreyStyleMaterial() => _ = Graphics_Grey;

    /// <summary>
    /// Applies "dark", "gray" or "default" to the graphic on root. A colour may follow after a colon. Other words do nothing.
    /// </summary>
    public static void SetStyle(Transform? root, string? style)
    {
        if (root == null) Debuger.LogError("SetStyle error: root is null!");
        if (style == null || Find<Graphic>(root) is not { } graphic) return;
        var colons = style.AsSpan().Count(':');
        var word = colons == 0 ? style : style.AsSpan(0, style.IndexOf(':', StringComparison.Ordinal));
        if (word is not ("dark" or "gray" or "default")) return;

        var isPicture = graphic is not Text;
        // A gray picture gets no colour of its own, because the material greys it; a Text is
        // greyed by colour alone.
        var usual = word switch
        {
            "dark" => "#555555FF",
            "default" => "#FFFFFFFF",
            _ => isPicture ? null : "#b7b7b7FF",
        };
        // In "dark:#FF0000FF" the word has 4 characters, so the colour is read from index 5. With
        // two or more colons neither branch runs: the colour stays, but the material step below
        // still applies.
        if (colons == 1) graphic.Color = Color.TryParse(style.AsSpan(word.Length + 1), out var given) ? given : Color.Clear;
        else if (colons == 0 && usual != null) graphic.Color = UiUtil.IntToColor(usual);

        // "dark" leaves the material alone, so a gray picture keeps it until "default". That
        // clears only a material with the grey one's name, and others stay.
        if (isPicture && word is "gray") graphic.Material = Graphics_Grey;
        else if (isPicture && word is "default" && graphic.Material != null && graphic.Material.Name == Graphics_Grey?.Name)
            graphic.Material = null;
    }

    /// <summary>SetStyle on root and on everything below it.</summary>
    public static void SetDisplayStyle(Transform? root, string? style)
    {
        SetStyle(root, style);
        // A null root is logged once by SetStyle and ends here.
        for (var i = 0; root != null && i < root.ChildCount; i++) SetDisplayStyle(root.Child(i), style);
    }

    public static void SetBtnGray(Transform? root_trans, bool set)
    {
        foreach (var button in Each<RestoreGrayColor>(root_trans, Reach.Active))
        {
            if (set) button.SetGray();
            else button.Reset();
        }
    }

    public static void SetColor(string? color, Transform? trans, string? path = null)
    {
        // A text that doesn't parse leaves the present colour untouched.
        if (Color.TryParse(color, out var parsed)) Find<Graphic>(trans, path)?.Color = parsed;
    }

    public static void SetSpriteColor(string? color, Transform? trans, string? path = null) =>
        Find<SpriteRenderer>(trans, path)?.Color = UiUtil.IntToColor(color);

    /// <summary>Wraps the text in a colour tag.</summary>
    public static string InsertColorForString(string? color_str, string? str) =>
        UiUtil.ColorToString(UiUtil.IntToColor(color_str)) + str + "</color>";

    public static void SetLineRendererPositionList(Vector3[] positions, Transform? trans, string? path = null) =>
        Find<LineRenderer>(trans, path)?.SetPoints(positions);

    public static void SetLineRendererColor(string? start_color, string? end_color, Transform? trans, string? path = null)
    {
        if (Find<LineRenderer>(trans, path) is not { } line) return;
        line.StartColor = UiUtil.IntToColor(start_color);
        line.EndColor = UiUtil.IntToColor(end_color);
    }

    public static void SetLineRendererSortingLayer(int layer, Transform? trans, string? path = null) =>
        Find<LineRenderer>(trans, path)?.SortingLayer = ZVUIManager.SortingLayerName(layer);

    public static void SetUGUITextOutline8Enable(bool enable, Transform? trans, string? path = null)
    {
        foreach (var outline in Each<Outline8>(trans, path, Reach.All)) outline.Enabled = enable;
    }

    /// <summary>
    /// Disabling sets the effect to None, so it also removes an effect other than Outline8.
    /// </summary>
    public static void SetHudTextOutline8Enable(bool enable, Transform? trans, string? path = null) =>
        Find<KitHudText>(trans, path)?.Effect = enable ? KitLabelEffect.Outline8 : KitLabelEffect.None;
}
