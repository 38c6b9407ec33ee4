using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Moves the vertices of its object's mesh up and down by sine waves, by Perlin noise, or by their product.</summary>
sealed class WaterPlane : Behaviour
{
    /// <summary>The height of the waves.</summary>
    [Setting] public float scale = 1;

    [Setting] public float sinSpeedX = 1, sinSpeedZ = 1, perlinSpeedX = 1, perlinSpeedZ = 1;
    [Setting] public bool recalculateNormals = true, isSin, isPerlin = true;

    Mesh? mesh;
    Vector3[] baseVertices = [];

    protected override void FirstStep()
    {
        mesh = Require<MeshFilter>().OwnMesh;
        mesh.IsDynamic = true;
        baseVertices = [.. mesh.Positions];
    }

    protected override void Step()
    {
        if (mesh == null) return;
        var time = (float)Clock.Time;
        for (var i = 0; i < baseVertices.Length; i++)
        {
            var at = baseVertices[i];
            var rise = isSin || isPerlin ? scale : 0;
            if (isSin) rise *= MathF.Sin(at.X + time * sinSpeedX) * MathF.Sin(at.Z + time * sinSpeedZ);
            if (isPerlin) rise *= Noise.Perlin(at.X + time * perlinSpeedX, at.Z + time * perlinSpeedZ);
            mesh.Positions[i] = at with { Y = at.Y + rise };
        }
        if (recalculateNormals) mesh.ComputeNormals();
        mesh.Upload();
    }
}
