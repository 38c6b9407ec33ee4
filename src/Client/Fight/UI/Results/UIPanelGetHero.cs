using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Controls;
using static ZorvGame.FGDocmData.CommonLabelText;

namespace ZorvGame;

/// <summary>Presents a new hero in the showcase, which fills the screen meanwhile. A click leaves the battle.</summary>
sealed class UIPanelGetHero : UIBase
{
    const int HeroId = 5;
    const int RevealMilliseconds = 3000;
    const float FadeSeconds = 1;

    HeroShowCsvData? _heroData;
    SceneObject effctRoot = null!, _tipsRoot = null!;
    Button _clickBtn = null!;
    readonly FrameTimer _revealTimer = new();

    /// <summary>
    /// The first show and hide only preload the panel. They must leave the showcase alone, which a script may be using by then.
    /// </summary>
    bool isFirstTime = true;

    public override void Init()
    {
        base.Init();
        effctRoot = Child(Dynamic + "content/effectRoot").SceneObject;
        _tipsRoot = Child(Dynamic + "tips").SceneObject;
        _clickBtn = Require<Button>(Dynamic + "click");
        _clickBtn.Clicked += OnClick;
        _clickBtn.Interactable = true;
        _heroData = HeroPhotoMgr.GetShowData(HeroId);
    }

    public override bool InitDynamicText()
    {
        if (!base.InitDynamicText()) return false;
        UIItem.SetText(_tipsRoot.Transform, FGDocmData.GetLabelByCfg((int)TapScreenToContinue) ?? "");
        UIItem.SetText(Child(Dynamic + "content/GerHeroText"), FGDocmData.GetLabelByCfg((int)GetNewHero) ?? "");
        InitDynamicTextFinish = true;
        return true;
    }

    public override void ShowPanel(bool toShow)
    {
        base.ShowPanel(toShow);
        if (isFirstTime)
        {
            isFirstTime = toShow;
            return;
        }
        _revealTimer.Cancel();
        if (toShow) OnSelectHero();
        else HeroPhotoMgr.Instance.ResetData();
        CameraMgr.Instance.m_cam?.Enabled = !toShow;
    }

    /// <summary>The reload destroys the panel without hiding it, which would leave the battle camera off.</summary>
    public override void OnReload()
    {
        base.OnReload();
        if (IsShow()) ShowPanel(false);
    }

    void OnSelectHero()
    {
        Reveal(false);
        if (_heroData != null) HeroPhotoMgr.Instance.ShowPhoto(_heroData);
        _revealTimer.Start(RevealMilliseconds, () => Reveal(true));
    }

    void Reveal(bool shown)
    {
        _clickBtn.Interactable = shown;
        _tipsRoot.Active = shown;
        effctRoot.Active = shown;
    }

    void OnClick()
    {
        _clickBtn.Interactable = false;
        MaskMgr.Instance.ShowFadeInEffect(null, FadeSeconds);
        // The fade itself wouldn't call back if another one replaced it.
        Tween.Feed(0f, 1f, FadeSeconds, static _ => { }).SetOwner(this).OnComplete(Leave);
    }

    static void Leave()
    {
        MaskMgr.Instance.HideMask();
        LayoutMgr.Instance.ClosePanel(LogicModuleIndex.eLM_PanelGetHero);
        LayoutMgr.Instance.OnMap5GetHero();
    }
}
