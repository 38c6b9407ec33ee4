using Client.App;
using Client.Common;
using Client.Resources;
using Engine.Objects;
using Engine.UI.Texts;
using static ZorvGame.LogicModuleIndex;

namespace ZorvGame;

/// <summary>Owns the modules of the battle's panels: it creates them once, and loads, shows, steps and unloads them.</summary>
sealed partial class LayoutMgr : ServerSingleton<LayoutMgr>
{
    const int Thai = 10;

    /// <summary>
    /// The modules that a new manager creates, in the order in which they load and step. Their panels' resources must exist.
    /// </summary>
    internal static readonly Dictionary<LogicModuleIndex, Func<Widget>> m_dicGameCreateMoudle = new()
    {
        [eLM_PanelJoyStick] = static () => new BattleControlModule(),
        [eLM_PanelHead] = static () => new HeadModule(),
        [eLM_PanelRotateTip] = static () => new RotateTipModule(),
        [eLM_PanelABTest] = static () => new ABTestModule(),
        [eLM_PanelGetHero] = static () => new GetHeroModule(),
        [eLM_PanelMask] = static () => new MaskModule(),
        [eLM_PanelSLGBuildingBattle] = static () => new SLGBuildingBattleModule(),
    };

    readonly Dictionary<LogicModuleIndex, Widget> m_dicGameAllPanel = m_dicGameCreateMoudle.ToDictionary(row => row.Key,
        row => row.Value());

    /// <summary>OnLoadFristUI still waits for a panel.</summary>
    internal bool IsLoading { get; private set; }

    /// <summary>Null for an index without a module.</summary>
    public Widget? GetLogicModule(LogicModuleIndex index) => m_dicGameAllPanel.GetValueOrDefault(index);

    /// <summary>Throws if the module is of another class.</summary>
    internal T? GetLogicModule<T>(LogicModuleIndex index) where T : Widget => (T?)GetLogicModule(index);

    public Widget? OpenPanel(LogicModuleIndex index)
    {
        var module = GetLogicModule(index);
        module?.SetVisible(true);
        return module;
    }

    public void ClosePanel(LogicModuleIndex index) => GetLogicModule(index)?.SetVisible(false);

    public void CloseAllWidget(LogicModuleIndex keep)
    {
        foreach (var (index, module) in m_dicGameAllPanel)
            if (index != keep && index != eLM_PanelSlg && module.IsShow()) module.SetVisible(false);
    }

    /// <summary>
    /// Loads every panel and leaves it hidden. After each one, loaded or failed, the callback gets the count so far and the total.
    /// </summary>
    public void OnLoadFristUI(Action<int, int>? loaded)
    {
        var count = 0;
        var all = m_dicGameAllPanel.Count;
        IsLoading = all > 0;
        if (all == 0) loaded?.Invoke(0, 0);
        foreach (var module in m_dicGameAllPanel.Values)
            module.Preload(() =>
            {
                count++;
                IsLoading = count < all;
                loaded.CallAll(count, all, nameof(OnLoadFristUI));
            });
    }

    public override void Update(float fTime, float fDTime)
    {
        foreach (var module in m_dicGameAllPanel.Values) module.UpdateUI(fTime, fDTime);
    }

    public void OnReload()
    {
        foreach (var module in m_dicGameAllPanel.Values) module.OnReload();
        Listen();
    }

    public void UnLoad()
    {
        foreach (var module in m_dicGameAllPanel.Values) module.UnLoad();
        TextureMgr.Instance.ReleaseDestroyedTargets();
        IsLoading = false;
    }

    /// <summary>Does nothing: the scripts play the city's music.</summary>
    public void OpenMainUIBgm(bool open) { }

    // ---- fonts

    public void ReplaceWidgetFont()
    {
        foreach (var module in m_dicGameAllPanel.Values) module.ReplaceFont();
    }

    /// <summary>Gives the texts of a tree that have no font the one for the player's language.</summary>
    public static void ReplaceFont(SceneObject? target)
    {
        if (target == null || Client.Inst() is { isFightScene: true } or { isTestMode: true }) return;
        var isThai = ConfigUtil.GetIntField(ConfigType.LanguageId) == Thai;
        foreach (var text in new Each<Text>(target.Transform, Reach.All))
            if (text.Font == null) text.Font = FontMgr.GetInsance().GetFont(FontFor(text));

        string FontFor(Text text)
        {
            if (!isThai) return "shentox_w01_semibold_zv";
            return text.FontStyle == FontStyle.Bold ? "thaiugui" : "thaibuguib";
        }
    }
}
