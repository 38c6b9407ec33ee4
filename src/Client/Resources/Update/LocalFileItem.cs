namespace Client.Resources.Update;

/// <summary>One file as the device holds it. The field names are those of the manifest.</summary>
sealed class LocalFileItem
{
    public int size;
    public string md5 = "";
}
