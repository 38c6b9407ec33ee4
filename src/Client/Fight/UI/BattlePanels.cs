/*
 * Passes each call of the battle logic on to the control module, the tip module, LayoutMgr or
 * GUIMgr, converting arguments where the types differ. It holds no state: both modules are looked
 * up anew at each call. While one is missing, calls to it are dropped and queries answer false.
 */
using System.Numerics;
using Client.Common;

namespace ZorvGame;

/// <summary>Hands what the battle logic reports to the modules of the real panels.</summary>
sealed class BattlePanels : IBattlePanels
{
    static BattleControlModule? Controls => BattleControlModule.Current;
    static RotateTipModule? Tips => RotateTipModule.Current;

    /// <summary>
    /// True only if the module and its panel both exist and the panel is on automatic.
    /// </summary>
    public bool isAutoPlay => Controls?.m_ui is { isAutoPlay: true };

    /// <summary>
    /// The flag is static, so it can be read and set even without a control module.
    /// </summary>
    public bool isPressShooting
    {
        get => BattleControlModule.isPressShooting;
        set => BattleControlModule.isPressShooting = value;
    }

    public void OnStartGame() => LayoutMgr.Instance.OnStartGame();
    public void EnterFightGame() => LayoutMgr.Instance.EnterFightGame();
    public void ShowCaption(string text, int milliseconds) => GUIMgr.Instance.ShowCaption(text, milliseconds);

    public void ShowBattleControl(CViewObject hero)
    {
        // An entity that isn't a BattleEntity becomes null here and clears the module's model.
        Controls?.SetMaster(hero.GetEnt(0) as BattleEntity);
        Controls?.SetVisible(true);
    }

    /// <summary>
    /// Makes the next move step send its direction even if the stick hasn't turned, so a held stick
    /// moves the hero again.
    /// </summary>
    public void SetFirstJoyStick() => Controls?.m_isFirstJoyStick = true;
    public void CheckAutoAndAcceBtn() => Controls?.CheckAutoAndAcceBtnHandler.CallAll();
    public void SetShootCollectBtnActive(bool active) => Controls?.m_ui?.SetShootCollectBtnActive(active);
    public void SetSlience(int slot, bool isSilenced) => Controls?.SetSlience(slot, isSilenced);
    public void ShowCrossHair(bool show) => Controls?.m_ui?.ShowCrossHair(show);
    public void UpdateSkillCd(int heroId, int skillId, float seconds) => Controls?.UpdateSkillCd(heroId, skillId, seconds);
    public void RefreshPlayerHP(long uid, int hp, int maxHp) => Controls?.RefreshPlayerHP(uid, hp, maxHp);
    public void RefreshPlayerEnergy(long uid, int energy, int maxEnergy) => Controls?.RefreshPlayerEnergy(uid, energy, maxEnergy);
    public void RefreshBulletNum(int bullets, int maxBullets) => Controls?.RefreshBulletNum(bullets, maxBullets);
    public void OnMipMapInfo(MiniMapEvent change, eMonsterType kind, long uid, float x, float y) =>
        Controls?.OnMipMapInfo(change, (int)kind, uid, new Vector2(x, y));

    public void SetIsDoubleBoss(bool isDouble) => Tips?.SetIsDoubleBoss(isDouble);
    /// <summary>
    /// The tip module takes the uid as an int, as it does in RefreshBossHP and ShowUIWarning; the
    /// values must agree for one boss.
    /// </summary>
    public void OnBossCreate(MonsterCSV boss, long uid) => Tips?.OnBossCreate(boss, (int)uid);
    public bool IsShowBossHP() => Tips?.IsShowBossHP() == true;
    public void ShowBossHP() => Tips?.ShowBossHP();
    public void RefreshBossHP(float fraction, int uid) => Tips?.RefreshBossHP(fraction, uid);
    /// <summary>
    /// Only zero or not matters here: 0 passes false, while 1 and 2 both pass true.
    /// </summary>
    public void ShowWarning(int kind) => Tips?.ShowWarning(kind != 0);
    public void ShowUIWarning(int uid, bool show) => Tips?.ShowUIWarning(uid, show);
    public void ShowUltimateSkillEff(int milliseconds) => Tips?.ShowUltimateSkillEff(milliseconds);
    public void ShowBossWarning(bool stopGame) => Tips?.ShowBossWarning(stopGame);
    public void OnClickBossWarning() => Tips?.m_ui?.OnClickBossWarning();
}
