/*
 * Takes what the battle logic reports to its panels and keeps it in properties, where each new
 * value overwrites the last. Most calls only store something. OnStartGame, EnterFightGame and
 * RefreshPlayerEnergy also act on the host, the current map or a hero, so they can set off further
 * battle logic before they return.
 */
namespace ZorvGame;

/// <summary>
/// The panels of a battle that has no UI: they remember the last values that they were given, begin the
/// fight, and cast ultimates on automatic.
/// </summary>
sealed class PlainPanels : IBattlePanels
{
    /// <summary>
    /// The interface only reads this, and the public setter leaves the choice to whoever runs the
    /// battle. It is separate from AutoFightStatus, which decides about ultimates in
    /// RefreshPlayerEnergy.
    /// </summary>
    public bool isAutoPlay { get; set; }
    public bool isPressShooting { get; set; }

    public bool IsOpen { get; private set; }
    public bool IsFighting { get; private set; }
    public string Caption { get; private set; } = "";
    public CViewObject? SteeredHero { get; private set; }
    /// <summary>
    /// This class only raises the flag, so a reader that wants to notice the next request must set
    /// it back to false.
    /// </summary>
    public bool IsFirstJoyStick { get; set; }
    public bool ShowsCollectButton { get; private set; }
    /// <summary>
    /// One slot for all heroes and skills: a second cooldown replaces the first.
    /// </summary>
    public (int HeroId, int SkillId, float Seconds) Cooldown { get; private set; }
    public (long Uid, int Now, int Max) Health { get; private set; }
    public (long Uid, int Now, int Max) Energy { get; private set; }
    public (int Now, int Max) Bullets { get; private set; }
    public (MiniMapEvent Change, long Uid, float X, float Y) MiniMap { get; private set; }
    public bool IsDoubleBoss { get; private set; }
    public bool ShowsBossHealth { get; private set; }
    public (long Uid, float Fraction) BossHealth { get; private set; }
    public int Warning { get; private set; }
    public (int Uid, bool Shown) BossMark { get; private set; }
    public int UltimateMilliseconds { get; private set; }
    public bool ShowsCrossHair { get; private set; }
    public bool ShowsBossWarning { get; private set; }

    /// <summary>Also takes the loading panel away, since no battle panels open in its place.</summary>
    public void OnStartGame()
    {
        IsOpen = true;
        IsFighting = false;
        // Without a host both calls are skipped, and only the two flags change.
        Client.Inst()?.m_gameinit?.OnPreloadEnd();
        Client.Inst()?.m_uiResInit?.ShowPanel(false);
    }

    public void EnterFightGame()
    {
        // Set before BeginFight, so that whatever runs inside that call already finds the fight
        // marked as begun.
        IsFighting = true;
        CMapMgr.Get()?.BeginFight();
    }
    public void ShowCaption(string text, int milliseconds) => Caption = text;
    public void ShowBattleControl(CViewObject hero) => SteeredHero = hero;
    public void SetFirstJoyStick() => IsFirstJoyStick = true;
    public void CheckAutoAndAcceBtn() { }
    public void SetSlience(int skillIndex, bool isSilenced) { }
    public void ShowCrossHair(bool show) => ShowsCrossHair = show;
    public void SetShootCollectBtnActive(bool active) => ShowsCollectButton = active;
    public void UpdateSkillCd(int heroId, int skillId, float seconds) => Cooldown = (heroId, skillId, seconds);
    public void RefreshPlayerHP(long uid, int hp, int maxHp) => Health = (uid, hp, maxHp);
    /// <summary>
    /// The value is stored first, so Energy is current even when no cast follows. With 100 of 100
    /// the checks go on; 99 of 100 or a maximum of 0 ends here.
    /// </summary>
    public void RefreshPlayerEnergy(long uid, int energy, int maxEnergy)
    {
        Energy = (uid, energy, maxEnergy);

        // A hero without an energy bar is never ready. Each cast changes his energy twice, so his requests would double in every frame.
        if (maxEnergy < 1 || energy < maxEnergy) return;
        // The comparison with false also returns when there is no map, because the result is then
        // null.
        if (CGlobalCommonMgr.AutoFightStatus != AutoFightEnum.Open || CMapMgr.Get()?.IsAutoSkill() != false) return;
        if (CPlayerMgr.Get(uid) is { } hero && !hero.IsDie() && hero.FindSkillByIndex(SkillSlot.Ultimate) != null)
            hero.PlayerUseSkillByIndex(SkillSlot.Ultimate);
    }
    public void RefreshBulletNum(int bullets, int maxBullets) => Bullets = (bullets, maxBullets);
    public void OnMipMapInfo(MiniMapEvent change, eMonsterType kind, long uid, float x, float y) => MiniMap = (change, uid, x, y);
    public void SetIsDoubleBoss(bool isDouble)
    {
        IsDoubleBoss = isDouble;
        // Hidden for either argument, so ShowBossHP has to come after this call.
        ShowsBossHealth = false;
    }
    /// <summary>
    /// A fraction of 1 is a full bar, which stands until the first RefreshBossHP.
    /// </summary>
    public void OnBossCreate(MonsterCSV boss, long uid) => BossHealth = (uid, 1);
    public bool IsShowBossHP() => true;
    public void ShowBossHP() => ShowsBossHealth = true;
    public void RefreshBossHP(float fraction, int uid) => BossHealth = (uid, fraction);
    public void ShowWarning(int kind) => Warning = kind;
    public void ShowUIWarning(int uid, bool show) => BossMark = (uid, show);
    public void ShowUltimateSkillEff(int milliseconds) => UltimateMilliseconds = milliseconds;
    public void ShowBossWarning(bool stopGame) => ShowsBossWarning = true;
    public void OnClickBossWarning() => ShowsBossWarning = false;
}
