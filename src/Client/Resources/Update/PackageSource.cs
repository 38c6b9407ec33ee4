namespace Client.Resources.Update;

/// <summary>What the server's meta says of all package archives: the two servers that have them, and their versions.</summary>
sealed record PackageSource(string m_load_pkg_url, string m_load_pkg_bak_url, string m_pkg_version, string m_base_version)
{
    /// <summary>Before the meta has been read.</summary>
    public static readonly PackageSource Unknown = new("", "", "", "");
}
