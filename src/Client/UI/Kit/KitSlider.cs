using Engine.Objects;

namespace Client.UI.Kit;

/// <summary>The older kit's slider and progress bar.</summary>
sealed class KitSlider : Behaviour
{
    /// <summary>From 0 to 1.</summary>
    [Setting] public float Value { get; set => field = Math.Clamp(value, 0, 1); }
}
