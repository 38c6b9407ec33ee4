namespace Packer.Publishing;

/// <summary>One rule of packages.json: how the files that match it reach the client.</summary>
sealed record Rule
{
    public static readonly Rule Default = new() { Files = "*" };

    /// <summary>
    /// A pattern for "package/path", where the path is that of the made file. A "*" also matches "/"; case doesn't count.
    /// </summary>
    public required string Files { get; init; }

    /// <summary>Such as ".force.zip".</summary>
    public string Features { get; init; } = "";

    /// <summary>False: the file is only listed, and fetched at the start with ".force", else when it is first needed.</summary>
    public bool Archive { get; init; } = true;

    public Shipping Ship { get; init; }
}
