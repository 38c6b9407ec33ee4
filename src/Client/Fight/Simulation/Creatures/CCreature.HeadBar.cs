using static ZorvGame.eHUDType;

namespace ZorvGame;

// What a creature tells its head bar, and the texts that float above it.
abstract partial class CCreature
{
    public bool IsVisible { get; private set; } = true;

    public void SetVisble(bool visible)
    {
        IsVisible = visible;
        m_mtBase?.DoCmd(ViewCommands.State(eMTShowState.Show, visible));
        SetHeadVisible(visible);
    }

    /// <summary>Fills a new head bar.</summary>
    public void CreateHeadInitOk()
    {
        var cmd = ViewCommands.Head(HeadCommand.Name);
        cmd.name = m_name;
        m_mtBase?.DoCmd(cmd);
        UpdateHeadHP();
        UpdateHeroHeadLv();
        UpdateCamp();
    }

    public void UpdateHeadHP()
    {
        var cmd = ViewCommands.Head(HeadCommand.Health);
        cmd.curHp = GetHP();
        cmd.maxHp = GetMaxHP();
        m_mtBase?.DoCmd(cmd);
    }

    public void UpdateHeadEnergy()
    {
        var cmd = ViewCommands.Head(HeadCommand.Energy);
        cmd.curEnergy = GetEnergy();
        cmd.maxEnergy = GetEnergyMax();
        m_mtBase?.DoCmd(cmd);
    }

    public void UpdateHeroHeadLv()
    {
        var cmd = ViewCommands.Head(HeadCommand.Level);
        cmd.lv = GetPropNum(CreatureProp.CREATURE_PROPID_HEROCOMBAT_LEVEL);
        m_mtBase?.DoCmd(cmd);
    }

    public void UpdateCamp()
    {
        var cmd = ViewCommands.Head(HeadCommand.Team);
        cmd.bTeam = !isEnemy(CPlayerMgr.GetMaster());
        m_mtBase?.DoCmd(cmd);
    }

    public void SetHeadVisible(bool visible) => ShowOnHead(HeadCommand.Visible, visible);

    public void ShowTestEnergy() => m_mtBase?.DoCmd(ViewCommands.Head(HeadCommand.TestEnergy));

    public void CreateEffect(int effectId, int bindPos)
    {
        var cmd = ViewCommands.Head(HeadCommand.Effect);
        cmd.effectId = effectId;
        cmd.effectBindPos = bindPos;
        m_mtBase?.DoCmd(cmd);
    }

    public void ShowHeadPointer(bool show) =>
        m_mtBase?.DoCmd(ViewCommands.Buff(show, BattleIds.HeadPointerEffect, (int)SBindPont.eBindType.CreatureHeadPos));

    public void ShowHeadShotHud() => ShowFloatingText("爆头", ENEMY_HEADSHOOT);

    public void ShowFloatingText(string text, eHUDType style, float shareOfHealth = 0, bool isSkill = false)
    {
        var cmd = ViewCommands.Head(HeadCommand.FloatingText);
        cmd.hudText = text;
        cmd.hudType = style;
        cmd.damagePercent = shareOfHealth;
        cmd.isSkillDamage = isSkill;
        m_mtBase?.DoCmd(cmd);
    }

    protected void ShowOnHead(HeadCommand part, bool show)
    {
        var cmd = ViewCommands.Head(part);
        cmd.bShow = show;
        m_mtBase?.DoCmd(cmd);
    }

    void ShowNumber(int amount, CCreature? sender, bool critical, int skillId)
    {
        var style = NumberStyle(amount, sender, critical);
        if (style == NONE) return;
        var share = GetMaxHP() is > 0 and var maxHp ? Math.Abs((float)amount) / maxHp : 0;
        ShowFloatingText(NumberTexts.Of(amount), style, share, UtilFightGame.IsSkill(skillId));
    }

    /// <summary>A card battle shows every hit; other battles show only those that the controlled hero deals or takes.</summary>
    eHUDType NumberStyle(int amount, CCreature? sender, bool critical)
    {
        if (Map.IsCardMap())
        {
            if (amount > 0) return PVP_FIGHT_ADDBLOOD;
            if (sender == this) return NONE;
            return critical ? PVP_ENEMY_ONCRIT : PVP_ENEMY_ONHIT;
        }
        if (amount > 0) return FIGHT_ADDBLOOD;
        if (sender == this && amount < 0) return NONE;
        if (sender != null && sender.IsMaster()) return critical ? ENEMY_ONCRIT : ENEMY_ONHIT;
        return IsMaster() ? HERO_ONHIT : NONE;
    }
}
