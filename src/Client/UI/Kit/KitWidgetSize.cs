using System.Numerics;
using Client.UI.Framework;

namespace Client.UI.Kit;

/// <summary>The older widgets have whole-numbered sizes, and resize around their pivot.</summary>
static class KitWidgetSize
{
    extension(IKitWidget widget)
    {
        public int Width
        {
            get => (int)MathF.Round(widget.RectTransform.Rect.Width);
            set => ZVUIUtils.SetSize(widget.RectTransform, widget.RectTransform.Rect.Size with { X = value });
        }

        public int Height
        {
            get => (int)MathF.Round(widget.RectTransform.Rect.Height);
            set => ZVUIUtils.SetSize(widget.RectTransform, widget.RectTransform.Rect.Size with { Y = value });
        }

        public Vector2 Pivot
        {
            get => widget.RectTransform.Pivot;
            set => widget.RectTransform.Pivot = value;
        }
    }
}
