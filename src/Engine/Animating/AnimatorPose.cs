using System.Numerics;
using Engine.Objects;

namespace Engine.Animating;

/// <summary>
/// Mixes the values that an animator's clips produce in one frame, layer by layer, and writes each animated setting once.
/// </summary>
sealed class AnimatorPose
{
    /// <summary>One animated setting of one component.</summary>
    public sealed class Slot(Channel channel, Component target)
    {
        public readonly Channel Channel = channel;
        public readonly Component Target = target;

        /// <summary>The setting's value before the animator first wrote it.</summary>
        public readonly Vector4 Rest = channel.Get(target);

        /// <summary>The result of the finished layers; valid if IsKeyed.</summary>
        public Vector4 Value;
        public bool IsKeyed, WasKeyed;

        /// <summary>The weighted mean of the current layer's clips, and the sum of their weights.</summary>
        public Vector4 Mean;
        public float Weight;

        public void Add(Vector4 value, float weight)
        {
            Mean = Weight == 0 ? value : Channel.Blend(Mean, value, weight / (Weight + weight));
            Weight += weight;
        }
    }

    readonly List<Slot> _slots = [];

    public Slot SlotOf(Channel channel, Component target)
    {
        foreach (var slot in _slots)
            if (slot.Channel == channel && ReferenceEquals(slot.Target, target)) return slot;
        _slots.Add(new Slot(channel, target));
        return _slots[^1];
    }

    /// <summary>
    /// Lays the current layer over the earlier ones. Where its weights sum to less than 1, the value below shows through.
    /// </summary>
    public void EndLayer(bool usesRest)
    {
        foreach (var slot in _slots)
        {
            if (slot.Weight == 0 || slot.Target.IsDestroyed) continue;
            if (slot.Weight > 0.9999f) slot.Value = slot.Mean;
            else
            {
                if (!slot.IsKeyed) slot.Value = usesRest ? slot.Rest : slot.Channel.Get(slot.Target);
                slot.Value = slot.Channel.Blend(slot.Value, slot.Mean, slot.Weight);
            }
            slot.IsKeyed = true;
            slot.Weight = 0;
        }
    }

    /// <summary>Writes the frame's values. With usesRest, a setting that no clip keys any longer returns to its rest value.</summary>
    public void Apply(bool usesRest)
    {
        // By index, because a setter may run callbacks that bind further clips.
        for (var i = 0; i < _slots.Count; i++)
        {
            var slot = _slots[i];
            if (slot.Target.IsDestroyed) continue;
            if (slot.IsKeyed) slot.Channel.Set(slot.Target, slot.Value);
            else if (slot.WasKeyed && usesRest) slot.Channel.Set(slot.Target, slot.Rest);
            slot.WasKeyed = slot.IsKeyed;
            slot.IsKeyed = false;
        }
    }

    public void ShowRest()
    {
        for (var i = 0; i < _slots.Count; i++)
        {
            var slot = _slots[i];
            slot.WasKeyed = false;
            slot.IsKeyed = false;
            if (!slot.Target.IsDestroyed) slot.Channel.Set(slot.Target, slot.Rest);
        }
    }

    public void Clear() => _slots.Clear();
}
