using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>
/// Marks a subtree whose sorting order keeps an offset from the order that Util.AdjustSortingOrder gives to the whole tree.
/// </summary>
sealed class ResetSortingOrder : Behaviour
{
    [Setting] public int m_sortorder;
}
