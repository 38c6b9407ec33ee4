namespace ZV.NetSelection;

/// The end points, the best first.
sealed class NetSelectionResultObj
{
    /// Never changed once it stands here, only replaced: a worker ranks a copy.
    public List<NetSelectionResult> result_list { get; set; } = [];
}
