using Engine.Objects;

namespace Client.UI.Widgets;

/// <summary>A list that reuses its item objects, and tells the components inside an item when that happens.</summary>
interface IZVUIRecycler
{
    /// <summary>The behaviour tells which item the listener belongs to.</summary>
    void AddUIRecycleListener(IZVUIRecycleListener listener, Behaviour behaviour);

    void RemoveUIRecycleListener(IZVUIRecycleListener listener);
}
