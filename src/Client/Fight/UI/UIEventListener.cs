using Engine.Objects;
using Engine.UI.Pointers;

namespace ZorvGame;

/// <summary>Turns clicks on a part of a battle panel into a callback.</summary>
sealed class UIEventListener : Behaviour, IPointerClickHandler
{
    public Action<SceneObject>? onClick;

    public static UIEventListener Get(SceneObject target) => target.GetOrAdd<UIEventListener>();

    public void OnPointerClick(PointerEvent e) => onClick?.Invoke(SceneObject);
}
