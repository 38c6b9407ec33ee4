using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Engine.UI;

/// <summary>The frame step that prepares canvases for drawing: layouts, then meshes, then clipping.</summary>
static class CanvasPass
{
    /// <summary>A rebuild may make other things dirty. What is still dirty after this many rounds waits for the next frame.</summary>
    const int MostRounds = 20;

    static readonly List<Graphic> s_dirty = [];
    static readonly List<ContentSizeFitter> s_unfit = [];
    static readonly List<Graphic> s_reclipped = [];
    static bool s_running;
    static int s_atlasVersion, s_pass;

    public static void Add(Graphic graphic) => s_dirty.Add(graphic);

    public static void Add(ContentSizeFitter fitter) => s_unfit.Add(fitter);

    /// <summary>Queues a graphic whose mask, or the area of that mask, has changed.</summary>
    public static void AddReclipped(Graphic graphic) => s_reclipped.Add(graphic);

    public static void Run()
    {
        if (s_running) return;
        s_running = true;
        try
        {
            FitCanvases();
            CanvasTree.Refresh();
            for (var round = 0; round < MostRounds && (s_unfit.Count > 0 || s_dirty.Count > 0 || RenewTexts()); round++) Rebuild();
            UpdateClips();
            GlyphAtlas.Shared.Upload();
            Globals.Values.SetTexture(CanvasBatcher.GlyphTexture, GlyphAtlas.Shared.Texture);
        }
        finally
        {
            s_running = false;
        }
    }

    static void FitCanvases()
    {
        using var canvases = PooledList<Canvas>.Rent();         // a copy, because a new size runs callbacks, which may switch canvases
        canvases.Items.AddRange(CanvasTree.Canvases);
        foreach (var canvas in canvases.Items) canvas.Fit();
    }

    static void Rebuild()
    {
        using var unfit = PooledList<ContentSizeFitter>.Rent();
        unfit.Items.AddRange(s_unfit);
        s_unfit.Clear();
        foreach (var fitter in unfit.Items)
        {
            try
            {
                fitter.Fit();
            }
            catch (Exception e)
            {
                fitter.LogFailure("Fit", e);
            }
        }
        using var dirty = PooledList<Graphic>.Rent();
        dirty.Items.AddRange(s_dirty);
        s_dirty.Clear();
        foreach (var graphic in dirty.Items)
        {
            if (!graphic.IsOn) continue;
            try
            {
                graphic.Rebuild();
            }
            catch (Exception e)
            {
                graphic.LogFailure("Rebuild", e);
            }
        }
    }

    /// <summary>Marks stale texts as dirty if the glyph atlas has changed. Returns whether it has.</summary>
    static bool RenewTexts()
    {
        if (s_atlasVersion == GlyphAtlas.Shared.Version) return false;
        s_atlasVersion = GlyphAtlas.Shared.Version;
        CanvasTree.Refresh();
        foreach (var canvas in CanvasTree.Canvases) canvas.RenewTexts();
        return true;
    }

    static void UpdateClips()
    {
        CanvasTree.Refresh();               // finds each mask's outer mask
        s_pass++;
        foreach (var mask in CanvasTree.Masks) mask.UpdateArea(s_pass);
        CanvasTree.Refresh();               // queues the graphics below masks that changed
        for (var i = 0; i < s_reclipped.Count; i++)
        {
            try
            {
                s_reclipped[i].UpdateClip();
            }
            catch (Exception e)
            {
                s_reclipped[i].LogFailure("SetClipRect", e);
            }
        }
        s_reclipped.Clear();
    }
}
