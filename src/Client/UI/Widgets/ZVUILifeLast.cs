using Engine;
using Engine.Objects;

namespace Client.UI.Widgets;

/// <summary>Calls each registered item once, in the next late step. It sits on the UI root.</summary>
sealed class ZVUILifeLast : Behaviour
{
    // The lists are swapped for a run, so that what is registered meanwhile waits for the next frame.
    List<ILoadLateUpdate> lateUpdateList = [], _running = [];

    /// <summary>An item that is added twice is called twice.</summary>
    public void AddLateUpdate(ILoadLateUpdate item) => lateUpdateList.Add(item);

    /// <summary>Takes back one registration. It has no effect on the run that is under way.</summary>
    public void RemoveLateUpdate(ILoadLateUpdate item) => lateUpdateList.Remove(item);

    protected override void LateStep()
    {
        (_running, lateUpdateList) = (lateUpdateList, _running);
        foreach (var item in _running)
        {
            try
            {
                if (item.IsAlive()) item.OnLoadLateUpdate();
            }
            catch (Exception e)
            {
                Log.Error("ui", $"The late load of {item} failed", e);
            }
        }
        _running.Clear();
    }
}
