using System.Collections;
using System.Globalization;
using Client.Common;

namespace ZorvGame;

/// <summary>The module of the panel with tips, warnings and boss bars. Its operations do nothing while the panel isn't loaded.</summary>
sealed class RotateTipModule : PanelModule<UIPanelRotateTip>
{
    /// <summary>A boss has come in this battle.</summary>
    public bool isBossCreate;

    /// <summary>Scripts may set this to keep the boss's bar hidden.</summary>
    public Func<bool>? CheckShowBossHP;

    public RotateTipModule() : base(LogicModuleIndex.eLM_PanelRotateTip) => Listen();

    internal static RotateTipModule? Current => LayoutMgr.Instance?.GetLogicModule<RotateTipModule>(LogicModuleIndex.eLM_PanelRotateTip);

    void Listen()
    {
        var bus = FG_EventSystemMgr.Instance;
        bus.AddListener(FG_GameEvent.ShowTips, OnShowTips);
        bus.AddListener(FG_GameEvent.BossShowCast, OnBossShowCast);
        bus.AddListener(FG_GameEvent.BossCastInterrupt, OnBossCastInterrupt);
    }

    public override void OnReload()
    {
        base.OnReload();
        CheckShowBossHP = null;         // it belongs to the closed Lua environment
        Listen();
    }

    internal override void ForgetBattle()
    {
        isBossCreate = false;
        m_ui?.ForgetBattle();
    }

    // ---- tips and warnings

    void OnShowTips(object? payload)
    {
        if (payload is string text) m_ui?.ShowTip(text);
    }

    /// <summary>Flashes the screen's rim, because the controlled hero was hit.</summary>
    public void ShowWarning(bool show) => m_ui?.ShowOnHitWarning(show);

    public void ShowEnemyWarning() => m_ui?.ShowEnemyWarning();

    public void ShowBossWarning(bool stopGame) => m_ui?.ShowBossWarning(stopGame);

    public void ShowBossWarningTapScreen() => m_ui?.ShowBossWarningTapScreen();

    public void ShowUltimateSkillEff(int milliseconds) => m_ui?.ShowUltimateSkillEff(milliseconds);

    // ---- boss bars. A boss's id is his uid, cast to int.

    public void SetIsDoubleBoss(bool isDouble) => m_ui?.isDoubleBoss = isDouble;

    public void OnBossCreate(MonsterCSV boss, int id)
    {
        isBossCreate = true;
        if (m_ui?.NextBossBar() is { } bar && bar.OnBossCreate(boss, id, m_ui.GetHPMultiNumHandler.AskOr(1)) && IsShowBossHP())
            bar.ShowBossHP();
    }

    /// <summary>False on maps where a cutscene shows the bar.</summary>
    public bool IsShowBossHP() => CheckShowBossHP.AskOr(true) && CMapMgr.Get() is { } map
        && BattleTables.Map(map.m_sceneId) is { ShowBossHPByTL: false };

    public void ShowBossHP() => m_ui?.ShowBossHP();

    public void RefreshBossHP(float fraction, int id) => m_ui?.BossBar(id).HPPercent = fraction;

    /// <summary>Shows or hides the mark that the boss's ultimate is near.</summary>
    public void ShowUIWarning(int id, bool show) => m_ui?.BossBar(id).ShowWarning(show);

    void OnBossShowCast(object? payload)
    {
        if (payload is Hashtable cast)
            m_ui?.BossBar(IdOf(cast["id"])).ShowCast(Convert.ToSingle(cast["time"], CultureInfo.InvariantCulture));
    }

    void OnBossCastInterrupt(object? payload) => m_ui?.BossBar(IdOf(payload)).HideCast();

    static int IdOf(object? value) => (int)Convert.ToInt64(value, CultureInfo.InvariantCulture);
}
