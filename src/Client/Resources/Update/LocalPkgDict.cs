namespace Client.Resources.Update;

/// <summary>The files that the device holds of all packages, by package.</summary>
sealed class LocalPkgDict(Dictionary<string, LocalFileDict> target) : Serialization<string, LocalFileDict>(target)
{
    public LocalPkgDict() : this([]) { }
}
