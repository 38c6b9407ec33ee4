using Client.Resources.Update;

namespace Client.Resources;

/// <summary>
/// What the manifests say of one downloadable file or package archive. The asset dictionary, the wait lists and the downloads share
/// one object, so a change shows everywhere.
/// </summary>
sealed class AssetInfo
{
    /// <summary>The name, "---" and the parameter. Empty for a package archive.</summary>
    public string m_asset_key = "";

    /// <summary>The path below the package in lower case, with "%" for "/" and with its ending.</summary>
    public string m_asset_name = "";

    public ASSET_TYPE m_asset_type;

    /// <summary>A value of LocalState.</summary>
    public int m_is_local;

    /// <summary>The MD5 of the downloaded bytes. With the feature ".zip" these are the zip, not the file in it.</summary>
    public string m_md5 = "";

    /// <summary>The file's features: flags that are written one after the other, such as ".force.zip".</summary>
    public string m_param = "";

    public string m_pkg_name = "";

    /// <summary>Larger is more urgent; PRE_DOWNLOAD_ORDER names the usual values.</summary>
    public int m_priority;

    /// <summary>How many downloads have started for this entry.</summary>
    public int m_retry_times;

    /// <summary>In bytes, as downloaded.</summary>
    public long m_size;

    /// <summary>Only scripts use it.</summary>
    public int m_time_out;

    /// <summary>The file's version on the server; its address ends with it.</summary>
    public long m_timestamp;

    /// <summary>With the feature ".zip", the MD5 of the unpacked file, once this run has saved it.</summary>
    internal string? StoredMd5 { get; set; }

    /// <summary>Two entries with the same identity stand for the same file.</summary>
    internal (string Package, string Name) Identity => (m_pkg_name, m_asset_name);
}
