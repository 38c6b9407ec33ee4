using Engine.Animating;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Models;

/// <summary>A loaded glTF file: a template tree to copy, and its animation clips.</summary>
public sealed class Model : Asset
{
    readonly Asset[] _parts;

    /// <summary>The parts are the meshes, materials and textures that the model owns and destroys with itself.</summary>
    internal Model(SceneObject template, AnimationClip[] clips, Asset[] parts)
    {
        Template = template;
        Clips = clips;
        _parts = parts;
    }

    public SceneObject Template { get; }
    public IReadOnlyList<AnimationClip> Clips { get; }

    /// <summary>Stands in for a model that can't be read: a magenta board, seen from both sides.</summary>
    internal static Model MakeBroken()
    {
        var mesh = new Mesh
        {
            Name = "broken",
            Positions = [new(-0.5f, 0, 0), new(-0.5f, 1, 0), new(0.5f, 1, 0), new(0.5f, 0, 0)],
            Triangles = [0, 1, 2, 2, 3, 0],
        };
        mesh.Upload();
        var material = new Material(Shader.Require("Broken"));
        var template = new SceneObject("broken", null, asleep: true);
        template.Add<MeshFilter>().Mesh = mesh;
        template.Add<MeshRenderer>().SharedMaterial = material;
        return new Model(template, [], [mesh, material]);
    }

    /// <summary>Frees the parts only when the model is destroyed. After a mere unload, objects may still be using them.</summary>
    protected override void Free()
    {
        if (!IsDoomed) return;
        Template.DestroyNow();
        foreach (var part in _parts) part.DestroyNow();
    }
}
