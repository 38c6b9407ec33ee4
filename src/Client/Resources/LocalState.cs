namespace Client.Resources;

/// <summary>The values of AssetInfo.m_is_local. They are plain numbers because scripts compare them with numbers.</summary>
static class LocalState
{
    /// <summary>Not on the device with the manifest's MD5. A package archive is always in this state.</summary>
    public const int Missing = 0;

    /// <summary>In the save folder.</summary>
    public const int Saved = 1;

    /// <summary>Shipped with the client, and read from there.</summary>
    public const int Shipped = 2;

    /// <summary>Shipped with the client as a zip, which is unpacked into the save folder before the first use.</summary>
    public const int ShippedZip = 3;
}
