namespace Client.WorldMap.Fog.Bricks;

/// <summary>A pair of patterns, with all places that trigger it.</summary>
sealed class BrickPatchInfo
{
    /// <summary>For error messages.</summary>
    public string name { get; set; } = "";
    public BrickPattern? condition { get; set; }
    public BrickPattern? result { get; set; }
    public List<BrickPatch> patchs { get; set; } = [];

    /// <summary>Checks the data and hands the patterns to the patches. Throws a FormatException that names the patch.</summary>
    public void Init()
    {
        try
        {
            if (condition == null || result == null) throw new FormatException("it needs a condition and a result");
            condition.Init();
            result.Init();
            foreach (var patch in patchs)
            {
                if (!BrickTables.triggerDefaultMoveDir.ContainsKey((patch.type, patch.relativeIndex)))
                    throw new FormatException(
                        $"type {patch.type} can't trigger at relativeIndex {patch.relativeIndex}; these pairs can: "
                            + $"{string.Join(", ", BrickTables.triggerDefaultMoveDir.Keys)}");
                if (patch.relativeDir < 0) throw new FormatException("relativeDir can't be negative");
                patch.condition = condition;
                patch.result = result;
            }
        }
        catch (FormatException e)
        {
            throw new FormatException($"patch '{name}': {e.Message}", e);
        }
    }
}
