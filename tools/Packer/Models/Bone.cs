namespace Packer.Models;

/// <summary>A joint of a figure. A bone that an extending recipe names again is moved, and keeps its parent.</summary>
/// <param name="At">Its place in the model's space, in the rest pose.</param>
/// <param name="Mirror">Adds the twin on the other side; see Twin.</param>
/// <param name="Fixed">A place for effects: it follows its parent, and no clip keys it.</param>
sealed record Bone(string Name, float[] At, string? Parent = null, bool Mirror = false, bool Fixed = false)
{
    /// <summary>The name with "l_" and "r_", or "left" and "right", swapped. A bone in the middle is its own twin.</summary>
    public static string Twin(string name) => name switch
    {
        ['l', '_', .. var rest] => "r_" + rest,
        ['r', '_', .. var rest] => "l_" + rest,
        _ when name.Contains("left", StringComparison.Ordinal) => name.Replace("left", "right", StringComparison.Ordinal),
        _ => name.Replace("right", "left", StringComparison.Ordinal),
    };
}
