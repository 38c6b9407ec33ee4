namespace DevServer.Assets;

/// <summary>One line of the asset server's request log.</summary>
/// <param name="Name">The asset's name; for a package archive, the archive's.</param>
/// <param name="AtOnce">How many transfers of this name were running when it began, itself included.</param>
public sealed record AssetRequest(bool IsBackup, string Package, string Name, int AtOnce)
{
    /// <summary>Grows while the transfer runs.</summary>
    public long BytesSent { get; internal set; }

    /// <summary>In the form that a fault's pattern is matched against.</summary>
    public override string ToString() => $"{(IsBackup ? Game.Fault.BackupPrefix : "")}{Package}/{Name}";
}
