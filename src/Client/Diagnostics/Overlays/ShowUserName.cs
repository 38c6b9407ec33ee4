/*
 * Draws the name given to SetUserName, centred across the screen's width; while it is null,
 * nothing is drawn.
 */
using Client.UI.Framework;
using Engine;
using Engine.Devices;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Immediate;
using Engine.UI.Texts;

namespace Client.Diagnostics.Overlays;

/// <summary>Shows the verified name of whoever uses this build, at the top of the screen.</summary>
sealed class ShowUserName : Behaviour
{
    string? _userName;
    GuiStyle _userNameGUIStyle;

    public void SetUserName(string? userName) => _userName = userName;

    protected override void FirstStep()
    {
        // Read once, so a later change of the canvas scale has no effect. Without a root or canvas
        // the scale is 1; 1.5 gives size 24.
        var scale = ZVUIManager.root.OrNull()?.Get<Canvas>()?.ScaleFactor ?? 1;
        _userNameGUIStyle = new GuiStyle(Color.White, (int)(16 * scale), TextAnchor.MiddleCenter);
    }

    protected override void OnGui()
    {
        if (_userName != null) Gui.Label(new Rect(0, 0, Screen.Width, _userNameGUIStyle.FontSize + 10), _userName, _userNameGUIStyle);
    }
}
