using Engine.Objects;

namespace Engine.Animating.Timelines;

public sealed class CallClip : TimelineClip
{
    public string Method { get; set; } = "";

    /// <summary>The method's argument as text. It is converted to a number if the method takes one.</summary>
    public string Argument { get; set; } = "";

    protected internal override void OnReached(SceneObject target) => target.Send(Method, Argument);
}
