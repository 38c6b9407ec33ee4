using Client.App;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Samples;

/// <summary>A button of a sample. A click broadcasts "sample:" and the object's name.</summary>
sealed class MessageButton : Behaviour, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
{
    public void OnPointerDown(PointerEvent e) => Transform.LocalScale = new(0.96f);

    public void OnPointerUp(PointerEvent e) => Transform.LocalScale = new(1);

    public void OnPointerClick(PointerEvent e) => Click();

    public void Click() => MsgManager.Broadcast("sample:" + Name, []);
}
