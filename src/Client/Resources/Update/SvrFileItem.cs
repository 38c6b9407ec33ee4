namespace Client.Resources.Update;

/// <summary>One file as the server lists it. The field names are those of the manifest.</summary>
sealed class SvrFileItem
{
    public long size;
    public long ts;
    public string md5 = "";
}
