using Engine.UI.Controls;

namespace Client.UI.Widgets;

/// <summary>The progress bar and slider of canvas windows.</summary>
sealed class ZVUIProgressBar : Slider;
