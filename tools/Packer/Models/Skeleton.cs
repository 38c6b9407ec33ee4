/*
 * Flattens a recipe's chain into one list of bones and one of clips. The constructor adds each
 * link's bones before its clips, since a clip may name only bones that are already there, and a
 * later link overrides what an earlier one gave. Only then are the joints picked and the borrowed
 * keys filled in. The lookups go by name and climb from a bone through its parents.
 */
namespace Packer.Models;

/// <summary>The bones and clips of a recipe and of those that it extends. Parents come before their children.</summary>
sealed class Skeleton
{
    public Skeleton(Recipe recipe)
    {
        foreach (var link in recipe.Chain)
        {
            try
            {
                foreach (var bone in link.Bones) Add(bone);
                foreach (var clip in link.Clips) Add(clip);
            }
            catch (FormatException e)
            {
                throw new FormatException($"{link.File}: {e.Message}", e);
            }
        }
        Joints = Bones.FindAll(bone => !bone.Fixed);
        // Runs before the kept clips are chosen, so that a kept clip can take its keys from one
        // that is dropped.
        for (var i = 0; i < Clips.Count; i++) Clips[i] = Resolved(Clips[i], recipe.File, depth: 0);
        if (recipe.KeptClips is { } kept) Clips.RemoveAll(clip => !kept.Contains(clip.Name));
    }

    public List<Bone> Bones { get; } = [];

    /// <summary>The bones that move vertices, in the order in which the mesh counts them.</summary>
    public List<Bone> Joints { get; }

    public List<Clip> Clips { get; } = [];

    public Bone Find(string name) => Bones.Find(bone => bone.Name == name) ?? throw new FormatException($"there is no bone '{name}'");

    /// <summary>A shape without a bone follows the first one.</summary>
    public int JointOf(string? name)
    {
        if (name == null) return 0;
        var bone = Find(name);
        // A fixed bone hands its shapes up to the nearest ancestor that moves; without one the
        // result is 0.
        return bone.Fixed ? JointOf(bone.Parent) : Joints.IndexOf(bone);
    }

    public bool IsAtOrBelow(Bone bone, string top) => bone.Name == top || bone.Parent != null && IsAtOrBelow(Find(bone.Parent), top);

    Clip Resolved(Clip clip, string file, int depth)
    {
        if (clip.Like == null) return clip;
        // The depth ends circles. If two clips are the only ones and each is like the other,
        // depths 0 and 1 find a source, but 2 isn't below the count.
        var source = depth < Clips.Count ? Clips.Find(other => other.Name == clip.Like) : null;
        if (source == null) throw new FormatException($"{file}: clip '{clip.Name}': '{clip.Like}' leads to no clip with keys");
        return clip.WithKeysOf(Resolved(source, file, depth + 1));
    }

    void Add(Bone bone)
    {
        var at = Numbers.Point(bone.At, "at");
        // Throws if the parent isn't there yet, which keeps parents ahead of their children.
        if (bone.Parent != null) Find(bone.Parent);
        var index = Bones.FindIndex(other => other.Name == bone.Name);
        // A bone that is there already takes only the new position, and keeps its place, parent
        // and Fixed.
        if (index < 0) Bones.Add(bone);
        else Bones[index] = Bones[index] with { At = bone.At };
        // The twin of a bone at [0.2, 1, 0] stands at [-0.2, 1, 0], below the twin of its parent,
        // which must therefore exist by now.
        if (bone.Mirror)
            Add(new Bone(Bone.Twin(bone.Name), [-at.X, at.Y, at.Z], bone.Parent == null ? null : Bone.Twin(bone.Parent),
                Fixed: bone.Fixed));
    }

    void Add(Clip clip)
    {
        clip.Check();
        foreach (var name in clip.Turns.Keys.Concat(clip.Moves.Keys).Append(clip.Only).OfType<string>())
            if (!Bones.Exists(bone => bone.Name == name && !bone.Fixed))
                throw new FormatException($"clip '{clip.Name}': there is no bone '{name}' that moves");
        Clips.RemoveAll(other => other.Name == clip.Name);
        Clips.Add(clip);
    }
}
