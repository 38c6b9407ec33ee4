namespace Packer.Publishing;

/// <summary>Whether a file also comes with the client, and in which form.</summary>
enum Shipping
{
    None,

    /// <summary>The client reads the copy where it lies.</summary>
    Copy,

    /// <summary>The client unpacks the copy before its first use.</summary>
    Zip,

    /// <summary>A bundle in the store's asset pack, from where the client reads it.</summary>
    Pack,
}
