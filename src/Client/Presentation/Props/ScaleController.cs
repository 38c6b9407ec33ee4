using Client.UI.Facade;
using Engine.Objects;

namespace Client.Presentation.Props;

sealed class ScaleController : Behaviour
{
    [Setting] public float Scale = 1;

    bool hasSet;

    /// <summary>Multiplies the object's scale at every call, and scales its particles at the first one.</summary>
    public void SetScale()
    {
        Transform.LocalScale *= Scale;
        if (!hasSet) ZVUI.ScaleParticles(Scale, Transform, null);
        hasSet = true;
    }
}
