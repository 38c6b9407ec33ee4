using Engine.Devices;
using Engine.Objects;
using Engine.UI.Layout;

namespace Samples;

/// <summary>Keeps the canvas's height on wide screens, and its width on those narrower than 1.7 to 1.</summary>
sealed class ScreenMatch : Behaviour
{
    protected override void Awake() => Require<CanvasScaler>().Match = (float)Screen.Width / Screen.Height < 1.7f ? 0 : 1;
}
