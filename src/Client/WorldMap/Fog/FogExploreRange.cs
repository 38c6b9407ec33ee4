using Engine.Drawing;
using Engine.Objects;

namespace Client.WorldMap.Fog;

/// <summary>Gives its children, except "background", a mask in which the listed cells are transparent and all others opaque.</summary>
sealed class FogExploreRange : Component
{
    const byte ColorVisible = 255, ColorInVisible = 0;

    readonly List<Renderer> renderers = [];
    Texture? m_mask_tex;

    /// <summary>The mask's pixels for each cell, in each direction.</summary>
    [Setting] public int PixelScale = 5;

    /// <summary>Makes the whole mask transparent, if there is one.</summary>
    public void Reset()
    {
        m_mask_tex?.Data.AsSpan().Fill(ColorInVisible);
        m_mask_tex?.Upload();
    }

    /// <summary>For a square grid.</summary>
    public void SetGridXYListVisible(int cell_size, int[] x_list, int[] y_list) =>
        SetGridXYListVisible(cell_size, cell_size, x_list, y_list);

    public void SetGridXYListVisible(int gridWidth, int gridHeight, int[] x_list, int[] y_list)
    {
        int width = Math.Max(gridWidth * PixelScale, 1), height = Math.Max(gridHeight * PixelScale, 1);
        if (m_mask_tex == null || m_mask_tex.Width != width || m_mask_tex.Height != height)
        {
            m_mask_tex?.DestroyNow();
            m_mask_tex = new Texture(width, height, PixelFormat.Alpha8) { Name = "explore range", Filter = TextureFilter.Point };
            SetRenderers();
        }

        var mask = m_mask_tex.Data.AsSpan();
        mask.Fill(ColorVisible);
        for (var i = 0; i < x_list.Length; i++)
        {
            var x = x_list[i];
            var y = y_list[i];
            if (x < 0 || x >= gridWidth || y < 0 || y >= gridHeight) continue;
            for (var row = 0; row < PixelScale; row++)
                mask.Slice((y * PixelScale + row) * width + x * PixelScale, PixelScale).Fill(ColorInVisible);
        }
        m_mask_tex.Upload();
    }

    public void SetRenderers()
    {
        foreach (var renderer in renderers)
            if (m_mask_tex != null && renderer != null) renderer.Material.Values.SetTexture("_MaskTex", m_mask_tex);
    }

    protected override void Awake()
    {
        for (var i = 0; i < Transform.ChildCount; i++)
            if (Transform.Child(i) is { Name: not "background" } child && child.Get<Renderer>() is { } renderer) renderers.Add(renderer);
        SetRenderers();
    }

    protected override void OnDestroy() => m_mask_tex?.DestroyNow();
}
