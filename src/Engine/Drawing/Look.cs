namespace Engine.Drawing;

/// <summary>
/// All in which neighbours must agree to be drawn in one go.
/// Texture goes before the material's "_MainTex"; Values go before all of the material's (a clip rectangle, say).
/// </summary>
public readonly record struct Look(Material Material, Texture? Texture = null, ValueSet? Values = null)
{
    public bool Equals(Look other) =>
        ReferenceEquals(Material, other.Material) && ReferenceEquals(Texture, other.Texture) && ReferenceEquals(Values, other.Values);

    public override int GetHashCode() => HashCode.Combine(Material, Texture, Values);
}
