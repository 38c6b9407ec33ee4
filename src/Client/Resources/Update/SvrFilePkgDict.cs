namespace Client.Resources.Update;

/// <summary>The server's files of all packages, by package.</summary>
sealed class SvrFilePkgDict(Dictionary<string, SvrFilePkg> target) : Serialization<string, SvrFilePkg>(target)
{
    public SvrFilePkgDict() : this([]) { }
}
