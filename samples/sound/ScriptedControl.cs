using System.Collections;
using System.Numerics;
using Client.App;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Pointers;

namespace Samples;

/// <summary>
/// Tells the script what a player does with the toggle or slider on its object, or with the object as a button.
/// The message is "sample:" and the object's name; toggles and sliders add their "value".
/// </summary>
sealed class ScriptedControl : Behaviour, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
{
    bool _isButton = true;

    protected override void Awake()
    {
        Get<Toggle>()?.ValueChanged = on => Tell(on);
        Get<Slider>()?.ValueChanged = value => Tell(value);
        _isButton = Get<Toggle>() == null && Get<Slider>() == null;
    }

    public void OnPointerDown(PointerEvent e) => Transform.LocalScale = new Vector3(_isButton ? 0.96f : 1);

    public void OnPointerUp(PointerEvent e) => Transform.LocalScale = Vector3.One;

    public void OnPointerClick(PointerEvent e)
    {
        if (_isButton) Tell(null);
    }

    void Tell(object? value) => MsgManager.Broadcast("sample:" + Name, new Hashtable { ["value"] = value });
}
