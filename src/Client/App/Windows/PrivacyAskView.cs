using System.Collections;
using Client.Data;
using Client.UI;
using Client.UI.Framework;
using Client.UI.Widgets.Lists;
using Engine.Objects;

namespace Client.App.Windows;

sealed class PrivacyAskView : WindowBaseView
{
    const string Content = "privacy_ask_page/pop_window_frame/info_root/content_root/";

    ZVUIScrollView _scrollView = null!;

    public override void view_init(Hashtable param) => _scrollView = Require<ZVUIScrollView>(Content + "detail_scroll_view");

    public override void view_open(Hashtable param)
    {
        SceneObject.Active = true;
        ZVUIUtils.SetWinDepth(Transform, Const.LAYER_BASIC + ZVUIWindow.WINDOW_SPACING);
        SetSelfText(DataOp.GetUserPrivacyValueByKey("ui1_title"), Transform, Content + "title_lb");
        SetSelfText(DataOp.GetUserPrivacyValueByKey("ui1_content"), Transform, Content + "detail_scroll_view/objects_panel/position_root/content_lb");
        SetSelfText(DataOp.GetUserPrivacyValueByKey("ui1_button"), Transform, Content + "agree_tracking_btn/agree_tracking_lb");
        _scrollView.UpdateView(true);
    }

    public override IEnumerator view_close(Hashtable param)
    {
        SceneObject.Active = false;
        yield return null;
    }

    /// <summary>An empty text leaves the template's own in place.</summary>
    static void SetSelfText(string? text, Transform root, string path)
    {
        if (!string.IsNullOrEmpty(text)) ZVUIUtils.SetLabel(root.Find(path), text);
    }
}
