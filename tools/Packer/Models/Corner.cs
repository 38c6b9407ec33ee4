using System.Numerics;
using Engine;

namespace Packer.Models;

/// <summary>A corner of a face.</summary>
/// <param name="Rim">1 on the outer edge of a flat outline's band or of a ground patch, else 0.</param>
readonly record struct Corner(Vector3 Position, float Rim = 0)
{
    public Vector3 Normal { get; init; }
    public Color32 Color { get; init; }

    /// <summary>See ModelExtras.Marks.</summary>
    public Vector4 Marks { get; init; }

    public int Joint { get; init; }
}
