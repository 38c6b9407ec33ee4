using Client.UI.Framework;

namespace Client.Tools.Records;

/// <summary>
/// A tree of the containers that the older kit's layout tool made. As with the other records in this folder, the
/// client has the type but doesn't use it.
/// </summary>
sealed class RenderTree
{
    public RenderContainer? m_node { get; set; }
    public RenderTree? m_parent { get; set; }
    public List<RenderTree> m_child_list { get; } = [];

    /// <summary>A line for each container. Parent and child each indent by two, so a level is four spaces deep.</summary>
    public string Print(string prefix) =>
        $"{prefix}{m_node?.Name}\n" + string.Concat(m_child_list.Select(child => $"{prefix}  {child.Print(prefix + "  ")}"));
}
