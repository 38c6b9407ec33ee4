namespace Client.Resources.Packs;

/// <summary>Where an asset of a store pack lies: the file that holds it, and its offset and size there in bytes.</summary>
sealed record AssetLocation(string Path, ulong Offset, ulong Size);
