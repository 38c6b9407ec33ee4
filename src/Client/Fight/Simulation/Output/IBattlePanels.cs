namespace ZorvGame;

/// <summary>What the battle logic asks of the battle's panels. A call for a panel that doesn't exist does nothing.</summary>
interface IBattlePanels
{
    /// <summary>The player has switched to automatic play.</summary>
    bool isAutoPlay { get; }

    /// <summary>The shoot control is held. The logic sets it, and only passes it on to views.</summary>
    bool isPressShooting { get; set; }

    /// <summary>The scene has loaded and the logic runs: open the battle's panels.</summary>
    void OnStartGame();

    /// <summary>The fight itself begins: show the controls and start the first wave.</summary>
    void EnterFightGame();

    void ShowCaption(string text, int milliseconds);

    // The control panel.

    /// <summary>Shows the panel and tells it whose model it steers.</summary>
    void ShowBattleControl(CViewObject hero);

    /// <summary>The controlled hero was hit, was stopped or has begun a cast, so the joystick must send its direction again.</summary>
    void SetFirstJoyStick();

    /// <summary>Refreshes the buttons for automatic play and speed.</summary>
    void CheckAutoAndAcceBtn();

    /// <summary>Marks the button of a skill slot as silenced, or frees it.</summary>
    void SetSlience(int skillIndex, bool isSilenced);

    void ShowCrossHair(bool show);

    void SetShootCollectBtnActive(bool active);

    void UpdateSkillCd(int heroId, int skillId, float seconds);

    void RefreshPlayerHP(long uid, int hp, int maxHp);

    void RefreshPlayerEnergy(long uid, int energy, int maxEnergy);

    void RefreshBulletNum(int bullets, int maxBullets);

    /// <summary>The position is in logic units.</summary>
    void OnMipMapInfo(MiniMapEvent change, eMonsterType kind, long uid, float x, float y);

    // The boss panel.

    void SetIsDoubleBoss(bool isDouble);

    void OnBossCreate(MonsterCSV boss, long uid);

    bool IsShowBossHP();

    void ShowBossHP();

    void RefreshBossHP(float fraction, int uid);

    /// <summary>Kind 1 is the warning that the controlled hero was hit.</summary>
    void ShowWarning(int kind);

    void ShowUIWarning(int uid, bool show);

    void ShowUltimateSkillEff(int milliseconds);

    void ShowBossWarning(bool stopGame);

    /// <summary>Closes the boss warning as a click on it does.</summary>
    void OnClickBossWarning();
}
