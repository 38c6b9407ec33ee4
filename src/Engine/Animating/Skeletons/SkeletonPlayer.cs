using Engine.Objects;

namespace Engine.Animating.Skeletons;

/// <summary>
/// Plays one animation at a time on a 2D skeleton. The bones are the objects below the root, the parts are pictures on them, and the
/// animations are ordinary clips, known by the last part of their names.
/// </summary>
public sealed class SkeletonPlayer
{
    readonly Transform _root;
    readonly AnimationClip[] _clips;
    ClipBinding _binding = ClipBinding.None;

    internal SkeletonPlayer(Transform root, AnimationClip[] clips) => (_root, _clips) = (root, clips);

    /// <summary>The name of the current animation; empty if there is none.</summary>
    public string Name { get; private set; } = "";

    public bool Loops { get; private set; }

    /// <summary>Seconds since the animation was set. It keeps growing over loops.</summary>
    public float Time { get; private set; }

    public float Length { get; private set; }

    /// <summary>Called at the end of the animation, and at the end of each loop.</summary>
    public Action? Completed { get; set; }

    /// <summary>Starts an animation from its beginning. An unknown name is a warning, and stops the player.</summary>
    public void SetAnimation(string name, bool loops)
    {
        var clip = Array.Find(_clips, candidate => Path.GetFileName(candidate.Name) == name);
        if (clip == null && name != "")
            Log.Warning("scene", $"The skeleton '{_root.SceneObject.Path}' has no animation '{name}': add its clip to Animations");
        _binding = clip == null ? ClipBinding.None : new ClipBinding(clip, _root);
        Name = clip == null ? "" : name;
        Length = clip?.Length ?? 0;
        Loops = loops;
        Time = 0;
        _binding.Show(0, 1);
    }

    public void Advance(float seconds)
    {
        if (Length <= 0) return;
        var passes = (int)(Time / Length);
        Time += seconds;
        // The pose stops just short of the end, where a clip that is marked as looping would wrap around.
        _binding.Show(Loops ? Time % Length : Math.Min(Time, MathF.BitDecrement(Length)), 1);
        if ((int)(Time / Length) > passes && (Loops || passes == 0)) Complete();
    }

    void Complete()
    {
        try
        {
            Completed?.Invoke();
        }
        catch (Exception error)
        {
            Log.Error("scene", $"A handler of the end of the skeleton animation '{Name}' failed", error);
        }
    }
}
