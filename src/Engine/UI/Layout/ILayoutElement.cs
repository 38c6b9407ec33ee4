namespace Engine.UI.Layout;

/// Knows how large it would like to be, and how small it can be, in canvas units.
public interface ILayoutElement
{
    float PreferredWidth { get; }
    float PreferredHeight { get; }
    float LeastWidth => 0;
    float LeastHeight => 0;
}
