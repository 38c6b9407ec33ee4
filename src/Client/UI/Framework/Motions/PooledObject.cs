using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Framework.Motions;

static class PooledObject
{
    /// <summary>
    /// Ends what has been set in motion on an object that will now serve for something else. Its parts show the end of their tweens, and
    /// all callbacks still come. A motion that a script has composed for the object itself stops; those for its parts play on.
    /// </summary>
    public static void PutToRest(Transform item)
    {
        Tween.LetGoOf(item);
        ZVTweenExtend.Tween.Stop(item.SceneObject);
        cctween.Tween.Stop(item.SceneObject);
    }
}
