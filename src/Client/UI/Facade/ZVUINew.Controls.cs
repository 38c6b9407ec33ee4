using Engine.Objects;

namespace Client.UI.Facade;

/// <summary>Tabs, check boxes, progress bars and buttons.</summary>
static partial class ZVUINew
{
    /// <summary>Selects the target in its parent's tab group. There are no tab groups yet, so it does nothing.</summary>
    public static void SetTab(Transform? trans, string? path) { }
}
