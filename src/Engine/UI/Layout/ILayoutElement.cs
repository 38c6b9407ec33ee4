namespace Engine.UI.Layout;

/// <summary>Reports the preferred and the minimum size of some content, in canvas units.</summary>
public interface ILayoutElement
{
    float PreferredWidth { get; }
    float PreferredHeight { get; }
    float LeastWidth => 0;
    float LeastHeight => 0;
}
