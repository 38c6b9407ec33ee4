namespace Engine.UI.Layout;

/// <summary>Knows how large it would like to be, and how small it can be, in canvas units.</summary>
public interface ILayoutElement
{
    float PreferredWidth { get; }
    float PreferredHeight { get; }
    float LeastWidth => 0;
    float LeastHeight => 0;
}
