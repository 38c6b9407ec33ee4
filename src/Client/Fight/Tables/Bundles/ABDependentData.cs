namespace ZorvGame;

/// <summary>A dependency-packed bundle.</summary>
sealed class ABDependentData
{
    [Column(0)] public int ABId;
    [Column(1)] public string ABName = "";
    [Column(2)] public int ABType;                      // 1 has dependencies, 2 is one
    [Column(3, Cell.Semicolons)] public int[] DependentIds = [];        // one level deep
    public string ResPath = "";                         // package, "/" and the bundle's file name

    [Column(4, Name = nameof(ResPath))] string PathCell { get => ResPath.ToLowerInvariant(); set => ResPath = value; }
}
