using System.Collections;
using Client.App;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Samples;

/// <summary>A button of a sample. A click broadcasts "sample:" and the object's name.</summary>
sealed class MessageButton : Behaviour, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
{
    /// <summary>Clicks it with the mouse, as a player would.</summary>
    public IEnumerator Click()
    {
        yield return Hand.Drag(Transform, default);
        yield return null;
        yield return null;
    }

    public void OnPointerDown(PointerEvent e) => Transform.LocalScale = new(0.96f);

    public void OnPointerUp(PointerEvent e) => Transform.LocalScale = new(1);

    public void OnPointerClick(PointerEvent e) => MsgManager.Broadcast("sample:" + Name, []);
}
