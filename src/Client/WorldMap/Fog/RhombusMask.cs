using System.Numerics;

namespace Client.WorldMap.Fog;

/// <summary>
/// Paints the mask of RhombusGridFog: a small diamond for each cell, then one blur. It knows no engine objects, so a worker can run it.
/// </summary>
sealed class RhombusMask
{
    public const int TextureWidth = 513, TextureHeight = 321;

    /// <summary>The pixels between two cells that touch at a corner, across and upwards.</summary>
    const float GridWidthPixel = 4.251554f, GridHeightPixel = 2.125777f;

    /// <summary>The grid's origin, in pixels from the texture's centre.</summary>
    static readonly Vector2 GridOriginPixel = new(-191.31993f, 0);

    /// <summary>The rows of a diamond from the bottom: each one's first column, counted from the centre, and its length.</summary>
    static readonly (int First, int Count)[] s_diamond = [(-1, 3), (-2, 4), (-1, 3)];

    readonly float[] m_buffer = new float[TextureWidth * TextureHeight];

    /// <summary>The result of the last Paint.</summary>
    public byte[] Alphas { get; } = new byte[TextureWidth * TextureHeight];

    /// <summary>Unlisted cells are fogged. Where diamonds overlap, the later cell wins.</summary>
    public void Paint(List<(int X, int Y, float Alpha)> cells)
    {
        Array.Fill(m_buffer, 1);
        foreach (var (x, y, alpha) in cells) SetGridAlpha(x, y, alpha);
        BlurVisibility();
        for (var i = 0; i < Alphas.Length; i++) Alphas[i] = (byte)(Math.Min(m_buffer[i], 1) * 255 + 0.5f);
    }

    void SetGridAlpha(int grid_x, int grid_y, float alpha)
    {
        var x = (int)MathF.Round(((grid_y - 1) / 2f + grid_x / 2f) * GridWidthPixel + GridOriginPixel.X) + TextureWidth / 2;
        var row = (int)MathF.Round(((grid_y - 1) / 2f - (grid_x - 1) / 2f) * GridHeightPixel + GridOriginPixel.Y)
            + TextureHeight / 2 - s_diamond.Length / 2;
        foreach (var (first, count) in s_diamond)
        {
            for (var column = x + first; column < x + first + count; column++)
                if ((uint)column < TextureWidth && (uint)row < TextureHeight) m_buffer[row * TextureWidth + column] = alpha;
            row++;
        }
    }

    /// <summary>Works in place, so the neighbours that come earlier count with their blurred values.</summary>
    void BlurVisibility()
    {
        var pixels = m_buffer;
        for (var y = 0; y < TextureHeight; y++)
        {
            int below = Math.Max(y - 1, 0) * TextureWidth, row = y * TextureWidth,
                above = Math.Min(y + 1, TextureHeight - 1) * TextureWidth;
            for (var x = 0; x < TextureWidth; x++)
            {
                int left = Math.Max(x - 1, 0), right = Math.Min(x + 1, TextureWidth - 1);
                var sum = pixels[row + x] + weight(pixels[row + left]) + weight(pixels[row + right])
                    + weight(pixels[below + left]) + weight(pixels[below + x]) + weight(pixels[below + right])
                    + weight(pixels[above + left]) + weight(pixels[above + x]) + weight(pixels[above + right]);
                pixels[row + x] = Math.Max(sum, 0) / 9;
            }
        }
    }

    /// <summary>Clear neighbours weigh more, so that the blur doesn't close small openings.</summary>
    static float weight(float raw) => raw > 0.5f ? raw : raw - 0.2f;
}
