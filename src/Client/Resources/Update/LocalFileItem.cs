using System.Text.Json.Serialization;

namespace Client.Resources.Update;

/// <summary>One file as the device holds it. The field names are those of the manifest.</summary>
sealed class LocalFileItem
{
    public long size;
    public string md5 = "";

    /// <summary>Only for a file that came in a zip, whose md5 is that of the zip: the MD5 of the file itself.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? stored_md5;
}
