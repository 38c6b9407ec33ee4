using Client.Common;
using Client.Common.Timing;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweens;

namespace Client.WorldMap.Fog;

/// <summary>
/// Fog over a grid of diamonds, whose coordinates end at 100. The main thread records each cell's alpha; a worker paints a copy of that
/// record, one pass at a time, and the renderers below get the result as their mask.
/// </summary>
sealed class RhombusGridFog : Behaviour
{
    /// <summary>Keys and start ids are x times this, plus y.</summary>
    const int KeyBase = 10000;

    const int LastCoordinate = 100;
    const float FadeSeconds = 1;

    /// <summary>How much alpha the start cell of a fade is ahead of the farthest one.</summary>
    const float Lead = 0.4f;

    readonly Dictionary<int, float> m_grid_color_dict = [];
    Texture m_mask_tex = null!;
    Tween m_tween;

    /// <summary>Whether the record has changed since the last pass began.</summary>
    bool mThreadWork;

    // The worker owns these two while a pass runs.
    readonly RhombusMask _mask = new();
    readonly List<(int X, int Y, float Alpha)> _cells = [];
    bool _isPainting, _dropsPass;

    /// <summary>Whether a change hasn't reached the mask yet.</summary>
    internal bool IsBusy => mThreadWork || _isPainting || m_tween.IsActive;

    /// <summary>Clears or fogs cells, at once or in a fade that spreads from the start cell.</summary>
    public void SetGridXYListVisible(int[] x_list, int[] y_list, bool visible, bool tween = false, int start_grid_id = -1)
    {
        if (x_list.Length == 0 || y_list.Length == 0) return;
        var target = visible ? 0f : 1f;
        if (!tween)
        {
            SetGridXYListColor(x_list, y_list, Color.Black.WithAlpha(target), gradual: false, start_grid_id);
            return;
        }
        StopTween();
        m_tween = Tween.Feed(1 - target, target, FadeSeconds, alpha =>
        {
            // The last step gives all cells the same alpha, or the cells near the start would never be wholly fogged.
            SetGridXYListColor(x_list, y_list, Color.Black.WithAlpha(alpha), gradual: alpha != target, start_grid_id);
        }).SetEase(Ease.Linear).SetOwner(this);
    }

    /// <summary>Only the colour's alpha shows. With gradual, cells near the start get less of it.</summary>
    public void SetGridXYListColor(int[] x_list, int[] y_list, Color color, bool gradual, int start_grid_id)
    {
        var farthest = 0;
        for (var i = 0; gradual && i < x_list.Length; i++) farthest = Math.Max(farthest, Distance(i));
        for (var i = 0; i < x_list.Length; i++)
            m_grid_color_dict[Encode(x_list[i]) * KeyBase + Encode(y_list[i])] = farthest == 0
                ? color.A
                : Math.Max(0, color.A - Lead * (farthest - Distance(i)) / farthest);
        mThreadWork = true;

        int Distance(int i) => Math.Abs(x_list[i] - start_grid_id / KeyBase) + Math.Abs(y_list[i] - start_grid_id % KeyBase);
    }

    /// <summary>Lets the running fade jump to its end.</summary>
    public void StopTween() => m_tween.Complete();

    /// <summary>Shows full fog. The record stays, so the next change paints all its cells again.</summary>
    public void Reset()
    {
        StopTween();
        mThreadWork = false;
        _dropsPass = true;
        m_mask_tex.Data.AsSpan().Fill(byte.MaxValue);
        m_mask_tex.Upload();
    }

    protected override void Awake()
    {
        m_mask_tex = new Texture(RhombusMask.TextureWidth, RhombusMask.TextureHeight, PixelFormat.Alpha8) { Name = "rhombus fog" };
        foreach (var renderer in new Each<Renderer>(Transform, Reach.Active)) renderer.Material.Values.SetTexture("_MaskTex", m_mask_tex);
        Reset();
    }

    protected override void Step()
    {
        if (mThreadWork && !_isPainting) StartPass();
    }

    protected override void OnDestroy()
    {
        _dropsPass = true;
        m_mask_tex.DestroyNow();
    }

    /// <summary>Negative coordinates are stored above the last one.</summary>
    static int Encode(int coordinate) => coordinate >= 0 ? coordinate : LastCoordinate - coordinate;

    static int Decode(int stored) => stored <= LastCoordinate ? stored : LastCoordinate - stored;

    void StartPass()
    {
        mThreadWork = false;
        _isPainting = true;
        _dropsPass = false;
        _cells.Clear();
        foreach (var (key, alpha) in m_grid_color_dict) _cells.Add((Decode(key / KeyBase), Decode(key % KeyBase), alpha));
        Loom.RunAsync(() => _mask.Paint(_cells), then: FinishPass);
    }

    void FinishPass()
    {
        _isPainting = false;
        if (_dropsPass) return;
        _mask.Alphas.CopyTo(m_mask_tex.Data, 0);
        m_mask_tex.Upload();
    }
}
