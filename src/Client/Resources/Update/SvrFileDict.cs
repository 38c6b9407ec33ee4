namespace Client.Resources.Update;

/// <summary>The server file list: where single files are fetched, and which there are.</summary>
sealed class SvrFileDict
{
    public string url = "";
    public string url_bak = "";
    public SvrFilePkgDict? pkg = new();
}
