using Client.Common;
using Client.Services;
using Client.UI.Framework;
using Engine;
using Engine.Devices;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.Script;

// Web pages. An object that already has a view keeps it, with the callbacks of the first call. A view may always close, so
// should_close_callback is never called.
static partial class ZVUtil
{
    public static WebView GetUniWebView(SceneObject target, Transform refTrans, string url, Callback<string, string>? recei_callback,
        Callback<bool, string>? complete_callback, Callback? should_close_callback)
    {
        var view = PrepareWebView(target, recei_callback, complete_callback);
        view.ReferenceRectTransform = refTrans as RectTransform;
        view.Load(url);
        return view;
    }

    /// <summary>The view fills the screen's width, between the two transforms.</summary>
    public static WebView GetUniWebView(SceneObject target, Transform top_trans, Transform bottom_trans, string url,
        Callback<string, string>? recei_callback, Callback<bool, string>? complete_callback, Callback? should_close_callback)
    {
        var view = PrepareWebView(target, recei_callback, complete_callback);
        var camera = ZVUIManager.uiCamera!;
        var top = (int)camera.WorldToScreen(top_trans.Position).Y;
        var bottom = (int)camera.WorldToScreen(bottom_trans.Position).Y;
        view.Frame = new Rect(0, Screen.Height - top, Screen.Width, top - bottom);
        view.Load(url);
        return view;
    }

    static WebView PrepareWebView(SceneObject target, Callback<string, string>? onMessage, Callback<bool, string>? onFinished)
    {
        if (target.Get<WebView>() is not { } view)
        {
            view = target.Add<WebView>();
            view.MessageReceived = onMessage;
            view.PageFinished = onFinished;
        }
        view.ShowsSpinner = false;
        view.BackgroundColor = new Color(1, 1, 1, 0);
        return view;
    }
}
