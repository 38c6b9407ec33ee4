using System.Text.Json.Serialization;

namespace Client.Resources.Update;

/// <summary>The server file list: where single files are fetched, and which there are.</summary>
sealed class SvrFileDict
{
    public string url = "";
    public string url_bak = "";
    public SvrFilePkgDict? pkg = new();

    /// <summary>Only for addresses that are paths alone: the server that the list came from.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? server;

    internal FileSource Source
    {
        get => new(url, url_bak, server);
        set
        {
            url = value.m_load_url;
            url_bak = value.m_load_bak_url;
            server = value.Server;
        }
    }
}
