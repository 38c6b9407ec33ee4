using System.Numerics;

namespace Engine.Animating;

/// <summary>One clip of a blend state, and the values of the state's two parameters at which that clip plays alone.</summary>
public sealed class BlendPoint
{
    public AnimationClip? Clip { get; set; }
    public Vector2 At { get; set; }
}
