using Engine.Objects;

namespace Engine.Sounds;

/// <summary>The place from which placed sounds are heard. Of several listeners, the one that was enabled last counts.</summary>
public sealed class SoundListener : Behaviour
{
    static readonly List<SoundListener> s_enabled = [];

    internal static SoundListener? Current => s_enabled.Count == 0 ? null : s_enabled[^1];

    protected override void OnEnable() => s_enabled.Add(this);

    protected override void OnDisable() => s_enabled.Remove(this);
}
