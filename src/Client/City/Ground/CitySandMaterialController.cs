using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweens;

namespace Client.City.Ground;

/// <summary>Lets the sand over the city's ground recede, by area or by grid position.</summary>
sealed class CitySandMaterialController() : RevealMask(new Color32(255, 255, 255), blurRadius: 0.2f)
{
    /// <summary>Only stored; templates may still set it.</summary>
    [Setting] public Material? material;

    /// <summary>Only stored; scripts still set it.</summary>
    [Setting] public int m_distance = 3;

    Tween _reveal;

    public void SetDistance(int distance) => m_distance = distance;

    /// <param name="startTime">The progress that is shown when there is no duration.</param>
    public void UnlockByPosList(int[] grid_x_list, int[] grid_y_list, float startTime, float duration)
    {
        var pixels = GetNewPixelsByPos(grid_x_list, grid_y_list);
        if (duration > 0) Reveal(pixels, duration);
        else ShowAtOnce(pixels, _reveal, startTime);
    }

    public void UnlockAreas(int[] unlockedIds)
    {
        if (unlockedIds.Length > 0) ShowAtOnce(GenNewPixels(unlockedIds), _reveal, _startTime);
    }

    public void TweenUnlockAreas(int[] unlockedIds, float duration) => Reveal(GenNewPixels(unlockedIds), duration);

    /// <summary>A position's x is the mask's row, and its y the column. Positions outside the mask are skipped.</summary>
    public Color32[] GetNewPixelsByPos(int[] grid_x_list, int[] grid_y_list)
    {
        KeepPresentState();
        foreach (var (x, y) in grid_x_list.Zip(grid_y_list))
            if ((uint)x < (uint)Mask.Height && (uint)y < (uint)Mask.Width) m_last_pixel[x * Mask.Width + y].G = 0;
        return m_last_pixel;
    }

    public Color32[] GenNewPixels(int[] unlockedIds)
    {
        KeepPresentState();
        foreach (var index in unlockedIds.SelectMany(PixelsOf)) m_last_pixel[index].G = 0;
        return m_last_pixel;
    }

    void Reveal(Color32[] pixels, float duration)
    {
        Write(pixels, blurRed: true);
        SetProgress(0);
        _reveal.Kill();
        _reveal = Tween.Feed(0, _startTime, duration, SetProgress).SetEase(Ease.Linear).SetOwner(this);
    }
}
