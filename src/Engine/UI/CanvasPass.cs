using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Engine.UI;

/// <summary>The frame's step in which canvases get ready to be drawn: layouts, then meshes, then what masks clip.</summary>
static class CanvasPass
{
    /// <summary>Building one thing may change another; what isn't settled after so many rounds goes on in the next frame.</summary>
    const int MostRounds = 20;

    static readonly List<Graphic> s_dirty = [];
    static readonly List<ContentSizeFitter> s_unfit = [];
    static bool s_running;
    static int s_atlasVersion;

    public static void Add(Graphic graphic) => s_dirty.Add(graphic);

    public static void Add(ContentSizeFitter fitter) => s_unfit.Add(fitter);

    public static void Run()
    {
        if (s_running) return;
        s_running = true;
        try
        {
            foreach (var canvas in CanvasTree.Canvases) canvas.Fit();
            var moved = CanvasTree.Refresh();
            for (var round = 0; round < MostRounds && (s_unfit.Count > 0 || s_dirty.Count > 0 || RenewTexts()); round++) Rebuild();
            moved |= CanvasTree.Refresh();
            foreach (var mask in CanvasTree.Masks) moved |= mask.Follow();
            if (moved) TellClips();
            GlyphAtlas.Shared.Upload();
        }
        finally
        {
            s_running = false;
        }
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

    /// <summary>Texts of before come again after the atlas changed. False if it didn't.</summary>
    static bool RenewTexts()
    {
        if (s_atlasVersion == GlyphAtlas.Shared.Version) return false;
        s_atlasVersion = GlyphAtlas.Shared.Version;
        foreach (var canvas in CanvasTree.Canvases) canvas.RenewTexts();
        return true;
    }

    static void TellClips()
    {
        foreach (var canvas in CanvasTree.Canvases) canvas.TellClips();
    }
}
