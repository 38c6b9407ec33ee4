namespace Engine.Animating;

/// <summary>What an animator does while no camera sees any renderer below it.</summary>
public enum AnimatorCulling
{
    AlwaysAnimate,
    /// <summary>States and events go on, but the pose isn't applied.</summary>
    CullUpdateTransforms,
    /// <summary>The animator stands still.</summary>
    CullCompletely,
}
