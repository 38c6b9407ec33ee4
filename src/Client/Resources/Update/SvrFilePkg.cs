namespace Client.Resources.Update;

/// <summary>The server's files of one package, by asset key.</summary>
sealed class SvrFilePkg(Dictionary<string, SvrFileItem> target) : Serialization<string, SvrFileItem>(target)
{
    public SvrFilePkg() : this([]) { }
}
