using Engine.UI.Texts;

namespace Engine.UI.Immediate;

/// <summary>The look of a text in the immediate GUI. The font size is in pixels.</summary>
public readonly record struct GuiStyle(Color Color, int FontSize = 16, TextAnchor Anchor = TextAnchor.UpperLeft)
{
    public static GuiStyle Default => new(Color.White);
}
