using System.Numerics;
using Client.UI.Facade;
using Engine.Animating;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>The guide button: a hint to tap, which continues the paused timeline when it is tapped or its time is over.</summary>
partial class GuideMgr
{
    const int NoTimer = -1;

    /// <summary>How long a closed button stays for its animation, on the frame timers.</summary>
    const int ReleaseMilliseconds = 5000;

    /// <summary>The radius of the hole in the button's mask, in canvas units.</summary>
    const float HoleRadius = 120;

    readonly List<(SceneObject? View, Resource? Resource)> _closed = [];
    Resource? curGuideRes;
    SceneObject? GuideView;
    int _resId;             // of the last button
    int _countDownDestroyId = NoTimer;
    int _button;            // counts buttons, so that one that loads too late is ignored

    /// <summary>Shows the template of a resource at a position from the middle of the canvas. The two ids are not used.</summary>
    public void ShowGuideBtn(int resId, Vector2 position, int timelineId, int timelineEventId)
    {
        CloseButton();
        var button = _button;
        _resId = resId;
        if (resId == 0) OnGuideViewLoad(null, resId, position);
        else curGuideRes = ResourceFactory.Instance.LoadResource(resId, resource =>
        {
            if (button == _button) OnGuideViewLoad(resource, resId, position);
        });
    }

    void OnGuideViewLoad(Resource? resource, int resId, Vector2 position)
    {
        GuideView = resource?.InstantiateSceneObject(GUIMgr.m_TimelineRoot);
        if (GuideView == null)
        {
            OnClickGuide(null);         // the loader has logged why
            return;
        }
        LayoutMgr.ReplaceFont(GuideView);
        GuideView.GetBelow<Animator>()?.Play("Open");
        (Part("PosRoot") as RectTransform)?.AnchoredPosition = position;
        if (Part("Mask")?.Get<Image>()?.Material is { } mask)
        {
            mask.Values.SetVector("_Center", new Vector4(position, 0, 0));
            mask.Values.SetFloat("_Slider", HoleRadius);
        }
        if (Part("ClickEventNode") is { } target) UIEventListener.Get(target.SceneObject).onClick = OnClickGuide;
        Part("TempFuncRoot")?.SceneObject.Active = Client.Inst() is { isTestMode: true };
        StartCountDown();
    }

    void StartCountDown()
    {
        if (CsvMgr.Instance.GetCsv<CsvGuideCfg>(eAllCSV.eAC_CsvGuideCfg).GetData(_resId) is { } row)
            _countDownDestroyId = CFrameTimeMgr.Instance.RegisterEvent(row.DestroyTime, CountDownDestroy);
    }

    Transform? Part(string name) => ZVUI.FindTrans(GuideView!.Transform, name, true);

    void CountDownDestroy() => OnClickGuide(null);

    void OnClickGuide(SceneObject? tapped)
    {
        CloseButton();
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.TimelineEvent, TimelineManager.Continue);
    }

    void CloseButton()
    {
        _button++;
        CFrameTimeMgr.Instance.UnRegisterEvent(_countDownDestroyId);
        if (GuideView != null)
        {
            GuideView.GetOrAdd<CanvasGroup>().BlocksRaycasts = false;
            if (Part("ClickEventNode") is { } target) UIEventListener.Get(target.SceneObject).onClick = null;
            GuideView.GetBelow<Animator>()?.Play("Close");
        }
        if (curGuideRes != null) DelayReleaseRes(GuideView, curGuideRes);
        GuideView = null;
        curGuideRes = null;
        _countDownDestroyId = NoTimer;
    }

    void DelayReleaseRes(SceneObject? view, Resource? resource)
    {
        _closed.Add((view, resource));
        CFrameTimeMgr.Instance.RegisterEvent(ReleaseMilliseconds, () => Release(view, resource));
    }

    void Release(SceneObject? view, Resource? resource)
    {
        if (!_closed.Remove((view, resource))) return;
        if (view != null) view.Destroy();
        ResourceFactory.Instance.UnLoadResource(resource);
    }

    /// <summary>Removes all buttons at once.</summary>
    internal void DropButtons()
    {
        CFrameTimeMgr.Instance.UnRegisterEvent(_countDownDestroyId);
        _countDownDestroyId = NoTimer;
        _closed.Add((GuideView, curGuideRes));
        GuideView = null;
        curGuideRes = null;
        _button++;
        ReleaseClosed();
    }

    void ReleaseClosed()
    {
        while (_closed is [.., var (view, resource)]) Release(view, resource);
    }

    /// <summary>A battle starts. No timer would remove the closed buttons any more, and an open one needs a new countdown.</summary>
    void OnTimersCleared()
    {
        ReleaseClosed();
        _countDownDestroyId = NoTimer;
        if (GuideView != null) StartCountDown();
    }
}
