using Engine.Objects;
using Engine.UI.Controls;

namespace ZorvGame;

/// <summary>Presents a new hero in the showcase, which fills the screen meanwhile. A click leaves the battle.</summary>
sealed class UIPanelGetHero : UIBase
{
    const int HeroId = 5, TitleLabel = 1006, TipsLabel = 1007;
    const int RevealMilliseconds = 3000;

    HeroShowCsvData? _heroData;
    SceneObject effctRoot = null!, _tipsRoot = null!;
    Button _clickBtn = null!;
    int _timer;

    /// <summary>The first show and hide only preload the panel. They must leave the showcase alone, which a script may be using by then.</summary>
    bool isFirstTime = true;

    public override void Init()
    {
        base.Init();
        (effctRoot, _tipsRoot) = (Child("panel/dynamic/content/effectRoot").SceneObject, Child("panel/dynamic/tips").SceneObject);
        _clickBtn = Require<Button>("panel/dynamic/click");
        _clickBtn.Clicked += OnClick;
        _clickBtn.Interactable = true;
        _heroData = HeroPhotoMgr.GetShowData(HeroId);
    }

    public override bool InitDynamicText()
    {
        if (!base.InitDynamicText()) return false;
        UIItem.SetText(_tipsRoot.Transform, FGDocmData.GetLabelByCfg(TipsLabel) ?? "");
        UIItem.SetText(Child("panel/dynamic/content/GerHeroText"), FGDocmData.GetLabelByCfg(TitleLabel) ?? "");
        return InitDynamicTextFinish = true;
    }

    public override void ShowPanel(bool toShow)
    {
        base.ShowPanel(toShow);
        if (isFirstTime)
        {
            isFirstTime = toShow;
            return;
        }
        CFrameTimeMgr.Instance.UnRegisterEvent(_timer);
        _timer = 0;
        if (toShow) OnSelectHero();
        else HeroPhotoMgr.Instance.ResetData();
        CameraMgr.Instance.m_cam?.Enabled = !toShow;
    }

    void OnSelectHero()
    {
        Reveal(false);
        if (_heroData != null) HeroPhotoMgr.Instance.ShowPhoto(_heroData);
        _timer = CFrameTimeMgr.Instance.RegisterEvent(RevealMilliseconds, () =>
        {
            _timer = 0;
            Reveal(true);
        });
    }

    void Reveal(bool shown) => effctRoot.Active = _tipsRoot.Active = _clickBtn.Interactable = shown;

    void OnClick()
    {
        _clickBtn.Interactable = false;
        MaskMgr.Instance.ShowFadeInEffect(static () =>
        {
            MaskMgr.Instance.HideMask();
            LayoutMgr.Instance.ClosePanel(LogicModuleIndex.eLM_PanelGetHero);
            LayoutMgr.Instance.OnMap5GetHero();
        }, 1);
    }
}
