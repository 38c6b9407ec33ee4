namespace Client.UI.Kit;

/// <summary>A sequence of characters that a label of the older kit shows as a sprite.</summary>
sealed class KitSymbol(string sequence, string spriteName)
{
    public string sequence = sequence;
    public string spriteName = spriteName;
}
