using Client.Presentation.Sounds;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.UI.Widgets;

/// <summary>
/// Makes the usual sound at a click on a story's panel, or on a button of a battle or a compiled window. The scripts' windows do that by
/// themselves.
/// </summary>
sealed class ClickSound : Behaviour, IPointerClickHandler
{
    public void OnPointerClick(PointerEvent e) => SoundManager.PlayAsync("click_common", reset: true, loop: false, weak_bg_time: 0);
}
