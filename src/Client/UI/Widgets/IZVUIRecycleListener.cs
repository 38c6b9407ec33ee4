namespace Client.UI.Widgets;

interface IZVUIRecycleListener
{
    /// <summary>Called when a list hands the item that carries this listener to another entry.</summary>
    void OnUIRecycle();
}
