namespace Engine.UI.Layout;

/// Knows how large it would like to be, in canvas units.
public interface ILayoutElement
{
    float PreferredWidth { get; }
    float PreferredHeight { get; }
}
