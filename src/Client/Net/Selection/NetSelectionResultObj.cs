namespace ZV.NetSelection;

/// <summary>The end points, the best first.</summary>
sealed class NetSelectionResultObj
{
    /// <summary>Never changed once it stands here, only replaced: a worker ranks a copy.</summary>
    public List<NetSelectionResult> result_list { get; set; } = [];
}
