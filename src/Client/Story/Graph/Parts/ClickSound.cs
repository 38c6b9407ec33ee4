using Client.Presentation.Sounds;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.Story.Graph.Parts;

/// <summary>Lets a click on the story's panels sound like one on a window's button, which has a ZVUIEvent for that.</summary>
sealed class ClickSound : Behaviour, IPointerClickHandler
{
    public void OnPointerClick(PointerEvent e) => SoundManager.PlayAsync("click_common", reset: true, loop: false, weak_bg_time: 0);
}
