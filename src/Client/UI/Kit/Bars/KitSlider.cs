using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Kit.Bars;

/// <summary>The older kit's slider and progress bar. It fills from left to right.</summary>
sealed class KitSlider : Behaviour
{
    /// <summary>Shows the value by its fill amount, so it should be a filled sprite or a texture widget.</summary>
    [Setting] public Graphic? Foreground { get; set; }

    [Setting] public Graphic? Background { get; set; }
    [Setting] public Transform? Thumb { get; set; }

    /// <summary>From 0 to 1.</summary>
    [Setting]
    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            if (Foreground == null) return;
            (Foreground as KitSprite)?.FillAmount = field;
            (Foreground as KitTexture)?.FillAmount = field;
            var rect = Foreground.RectTransform;
            if (Thumb != null) Thumb.Position = rect.ToWorld(new(rect.Rect.Min.X + rect.Rect.Width * field, rect.Rect.Center.Y, 0));
        }
    }
}
