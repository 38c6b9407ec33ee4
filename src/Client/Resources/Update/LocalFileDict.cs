namespace Client.Resources.Update;

/// <summary>The files that the device holds of one package, by asset key.</summary>
sealed class LocalFileDict(Dictionary<string, LocalFileItem> target) : Serialization<string, LocalFileItem>(target)
{
    public LocalFileDict() : this([]) { }
}
