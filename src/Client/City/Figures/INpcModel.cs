using System.Numerics;

namespace Client.City.Figures;

/// <summary>Shows what a figure's controller does.</summary>
interface INpcModel
{
    void OnStateChanged(WalkState state);

    /// <summary>Turns the figure towards a point in its parent's space.</summary>
    void CheckDirection(Vector3 local_pos);

    void SetAnimationSpeed(float speed);
}
