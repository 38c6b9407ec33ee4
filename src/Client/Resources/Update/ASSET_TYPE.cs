namespace Client.Resources.Update;

enum ASSET_TYPE
{
    /// <summary>A single file.</summary>
    FILE = 0,

    /// <summary>The archive of a whole package.</summary>
    PKG = 1,
}
