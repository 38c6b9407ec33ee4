using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.Story.Graph.Parts;

/// <summary>The button of one answer.</summary>
sealed class OptionEventListener : Behaviour, IPointerClickHandler
{
    /// <summary>Destroyed after the choice.</summary>
    [Setting] public SceneObject? root { get; set; }
    [Setting] public GameEvent eventType { get; set; } = GameEvent.SELECT_OPTION;
    [Setting] public int eventIndex { get; set; } = -1;

    /// <summary>Seconds from the click to the event.</summary>
    [Setting] public float delayTime { get; set; }

    public void OnPointerClick(PointerEvent e) => CallLater(nameof(OnEventFinish), delayTime);

    void OnEventFinish()
    {
        EventManager.GetInstance().DispatchEvent(eventType, eventIndex);
        root?.Destroy();
    }
}
