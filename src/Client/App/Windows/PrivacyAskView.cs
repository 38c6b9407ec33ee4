using System.Collections;
using Client.Data;
using Client.Services.Consent;
using Client.UI.Framework;
using Client.UI.Widgets.Lists.Scrolling;
using Engine;
using Engine.Objects;

namespace Client.App.Windows;

sealed class PrivacyAskView : WindowBaseView
{
    const string Page = "privacy_ask_page", Content = Page + "/pop_window_frame/info_root/content_root/";

    SceneObject _page = null!;
    ZVUIScrollView _scrollView = null!;

    public override void view_init(Hashtable param)
    {
        _page = Transform.Find(Page)!.SceneObject;
        _scrollView = Require<ZVUIScrollView>(Content + "detail_scroll_view");
    }

    public override void view_open(Hashtable param)
    {
        SceneObject.Active = true;
        _page.Active = true;
        ZVUIUtils.SetWinDepth(Transform, Const.LAYER_BASIC + ZVUIWindow.WINDOW_SPACING);
        SetSelfText(TextOf("title"), Transform, Content + "title_lb");
        if (TextOf("content") is not "" and var text)
            Require<LinkedText>(Content + "detail_scroll_view/objects_panel/position_root/content_lb")
                .Show(DocmData.FillSlots(text, [Folders.Data]));
        SetSelfText(TextOf("button"), Transform, Content + "agree_tracking_btn/agree_tracking_lb");
        _scrollView.UpdateView(true);

        string TextOf(string part) => param[part] as string ?? DataOp.GetUserPrivacyValueByKey("ui1_" + part);
    }

    public override IEnumerator view_close(Hashtable param)
    {
        _page.Active = false;           // the window shows a frame before its next texts are set
        SceneObject.Active = false;
        yield return null;
    }

    /// <summary>An empty text leaves the template's own in place.</summary>
    static void SetSelfText(string? text, Transform root, string path)
    {
        if (!string.IsNullOrEmpty(text)) ZVUIUtils.SetLabel(root.Find(path), text);
    }
}
