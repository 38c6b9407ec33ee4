using Client.Story.Graph.Parts;
using Engine.Objects;

namespace Client.Story.Building;

/// <summary>A panel that covers the screen until its one button is clicked.</summary>
sealed class SLG_ForceGuide : Behaviour
{
    Action? FinishEvent;

    [Setting] public Transform? Btn { get; set; }

    public void SetCallBack(Action? callback) => FinishEvent = callback;

    protected override void FirstStep() => Btn?.SceneObject.GetOrAdd<UIClickListner>().SetCallBack(() => FinishEvent?.Invoke());
}
