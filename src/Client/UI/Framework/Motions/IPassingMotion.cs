using Client.Common;
using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Framework.Motions;

/// <summary>A component that scripts set in motion. The motion belongs to what its object shows at present.</summary>
interface IPassingMotion
{
    /// <summary>Ends the motion and leaves what it shows.</summary>
    void EndMotion();

    /// <summary>
    /// Ends all that scripts have set in motion on an object and below it, and leaves what it shows. Pools do this with each object that
    /// has served, because it will show something else. What a template sets in motion by itself goes on.
    /// </summary>
    static void EndAll(Transform item)
    {
        foreach (var motion in new Each<IPassingMotion>(item, Reach.All)) motion.EndMotion();
        Tween.EndPassing(item);
    }
}
