namespace ZV.NetSelection;

/// <summary>The end points, the best first.</summary>
sealed class NetSelectionResultObj
{
    /// <summary>Treat the list as immutable: the measuring task ranks a copy, which then replaces it.</summary>
    public List<NetSelectionResult> result_list { get; set; } = [];
}
