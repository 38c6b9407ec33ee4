using System.Collections;
using Client.Data;
using Client.UI.Framework;
using Client.UI.Framework.Older;

namespace Client.App.Windows;

sealed class ErrorView : WindowBaseView
{
    const int OkText = 62031;
    const string UntranslatedOk = "OK";

    readonly TabGroup m_close_tab_group = new();
    UITransform _root = null!, _box = null!, _title = null!, _text = null!, _oneButton = null!, _twoButtons = null!;
    (string Title, string Left, string Right) _templateTexts;

    public override void view_init(Hashtable param)
    {
        var parts = m_ui_container;
        parts.Prepare(["error_root", "error_desc", "info_root", "close_btn_tab_root"]);
        _root = new UITransform(Transform);
        _title = parts["info_root"]!["title_lb"]!;
        _text = parts["error_desc"]!;
        _box = parts["error_root"]!;
        _oneButton = _box["one_button_tab"]!;
        _twoButtons = _box["two_button_tab"]!;
        m_close_tab_group.AddTab(parts["close_btn_tab_root"]!["on_tab"]!.transform!);
        m_close_tab_group.AddTab(parts["close_btn_tab_root"]!["off_tab"]!.transform!);
        _templateTexts = (_title.text, _twoButtons["left_btn"]!.text, _twoButtons["right_btn"]!.text);
        window_depth = Const.LAYER_BASIC + 76;
    }

    /// <summary>The window is used again and again, so this sets every text and tab, and nothing stays from the box before.</summary>
    public override void view_open(Hashtable param)
    {
        SceneObject.Active = true;
        _box.active = true;
        _root.PlayTween(true, null);
        _title.text = param["err_title"]?.ToString() ?? _templateTexts.Title;
        m_close_tab_group.SetTab(param["has_close_btn"] is true ? "on_tab" : "off_tab");
        _text.text = param["err_desc"]?.ToString() ?? "";

        var buttons = param.Number("button_num", 1);
        _oneButton.active = buttons == 1;
        _twoButtons.active = buttons is not (0 or 1);
        _oneButton["center_btn"]!.text = Label("center_lb")
            ?? (LoginModel.GetLoginAccountLabel(OkText) is { Length: > 0 } ok ? ok : UntranslatedOk);
        _twoButtons["left_btn"]!.text = Label("left_lb") ?? _templateTexts.Left;
        _twoButtons["right_btn"]!.text = Label("right_lb") ?? _templateTexts.Right;
        ZVUIUtils.SetWinDepth(Transform, Const.LAYER_BASIC + ZVUIWindow.WINDOW_SPACING);

        string? Label(string key) => param[key] is string { Length: > 0 } text ? text : null;
    }

    public override IEnumerator view_close(Hashtable param)
    {
        _box.active = false;            // the window shows some frames before its next texts are set
        SceneObject.Active = false;
        _root.PlayTween(false, null);
        yield return null;
    }
}
