namespace Packer.Models;

/// <summary>The content of NAME.portrait.json: a picture of a person's head and shoulders.</summary>
/// <param name="Model">The name of a recipe with the bone "m_head".</param>
/// <param name="Width">In pixels.</param>
/// <param name="Height">In pixels.</param>
/// <param name="Turn">The degrees by which the figure looks aside, towards the picture's right.</param>
/// <param name="Back">The names of the colours behind the figure, at the top and at the bottom. Without
/// them the picture is clear there.</param>
/// <param name="Round">The radius of the corners, in pixels.</param>
/// <param name="WithPack">Makes room for what the figure carries on the back, which otherwise reaches beyond the picture.</param>
sealed record PortraitRecipe(
    string Model, int Width, int Height, float Turn = 22, string[]? Back = null, int Round = 0, bool WithPack = false)
{
    public const string Ending = ".portrait.json";
}
