/*
 * Turns the room panel's four buttons into callbacks and exposes the typed room number as raw
 * text. RoomModule sets the close and enter callbacks and parses the number itself.
 */
using Engine.UI.Controls;

namespace ZorvGame;

sealed class UIPanelRoom : UIBase
{
    InputField inputField = null!;

    /// <summary>
    /// A callback left null makes its button do nothing.
    /// </summary>
    public Action? OnClickClose { get; set; }
    public Action? OnClickCreate { get; set; }
    public Action? OnClickEnter { get; set; }
    public Action? OnClickEnterGame { get; set; }

    public override void Init()
    {
        base.Init();
        inputField = Require<InputField>("panel/InputRoomNum");
        // The handlers read their property at the click, so callbacks may be set or replaced after
        // Init.
        Require<Button>("panel/BtnClose").Clicked += () => OnClickClose?.Invoke();
        Require<Button>("panel/BtnCreateRoom").Clicked += () => OnClickCreate?.Invoke();
        Require<Button>("panel/BtnEnterRoom").Clicked += () => OnClickEnter?.Invoke();
        Require<Button>("panel/BtnEnterGame").Clicked += () => OnClickEnterGame?.Invoke();
    }

    public string GetRoomId() => inputField.Text;

    public void SetRoomId(string text) => inputField.Text = text;
}
