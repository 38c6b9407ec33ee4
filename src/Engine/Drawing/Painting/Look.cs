using Engine.Drawing.Shaders;

namespace Engine.Drawing.Painting;

/// <summary>
/// The batching key: consecutive triangles with equal looks share a draw call. Texture overrides the material's "_MainTex", and Values
/// override any of the material's values, such as the clip rectangle.
/// </summary>
public readonly record struct Look(Material Material, Texture? Texture = null, ValueSet? Values = null)
{
    public bool Equals(Look other) =>
        ReferenceEquals(Material, other.Material) && ReferenceEquals(Texture, other.Texture) && ReferenceEquals(Values, other.Values);

    public override int GetHashCode() => HashCode.Combine(Material, Texture, Values);
}
