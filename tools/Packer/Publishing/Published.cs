namespace Packer.Publishing;

/// <summary>The result of publishing.</summary>
/// <param name="Meta">The text of meta.json, which the game server sends as the table "op_new_meta".</param>
/// <param name="Files">How many assets all packages hold.</param>
/// <param name="Made">How many sources had to be made anew.</param>
/// <param name="Changes">How many files of the output were written or removed.</param>
public sealed record Published(byte[] Meta, int Files, int Made, int Changes);
