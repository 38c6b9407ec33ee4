namespace Client.Resources.Update;

/// <summary>The two servers that have the single files.</summary>
sealed record FileSource(string m_load_url, string m_load_bak_url)
{
    /// <summary>Before any list of files has been read.</summary>
    public static readonly FileSource Unknown = new("", "");
}
