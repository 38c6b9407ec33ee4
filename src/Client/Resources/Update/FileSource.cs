namespace Client.Resources.Update;

/// <summary>The two servers that have the single files.</summary>
/// <param name="Server">Where addresses lie that are paths alone, if the meta names no server; null if that isn't known.</param>
sealed record FileSource(string m_load_url, string m_load_bak_url, string? Server)
{
    /// <summary>Before any list of files has been read.</summary>
    public static readonly FileSource Unknown = new("", "", null);
}
