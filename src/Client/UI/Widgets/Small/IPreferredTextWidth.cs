namespace Client.UI.Widgets.Small;

/// <summary>A text whose width a UIContentSizeFitter may hand on to another rectangle.</summary>
interface IPreferredTextWidth
{
    float PreferredWidth { get; }
}
