/*
 * Filters head bar updates by the creature's head type and hands them to m_head, which is null for
 * the type None. Updates come in as direct setter calls or as commands through OnHead and
 * OnBuffIcon; one that the type doesn't take is dropped silently. The team flag is stored in the
 * view first, so that it can be applied again once the model has loaded.
 */
using static ZorvGame.eShowHeadType;

namespace ZorvGame;

// What the view passes on to its head bar. Each head type takes only what it can show.
sealed partial class CViewCreature
{
    bool HasCardHead => m_mtInfo.headType is PVP_BattleSelf or PVP_BattleEnemy;

    CThingHead? CampHead => m_mtInfo.headType == PVP_Camp ? m_head : null;

    public void SetHeadShow(bool show) => m_head?.SetHeadShow(show);

    public void SetLevel(int level, string levelStr) => CampHead?.SetLevel(level, levelStr);

    public void SetCampIcon(int camp) => CampHead?.SetCampIcon(camp);

    public void RevertCampIcon() => CampHead?.RevertCampIcon();

    public void SetStarList(int starNum, int stageNum) => CampHead?.SetStarList(starNum, stageNum);

    /// <summary>
    /// Only stores the flag and never reads entity; the bar changes when SetHpAndCamp runs next.
    /// </summary>
    public void SetCamp(NewEntity? entity, bool bTeam)
    {
        m_bShowCmap = true;
        m_bTeam = bTeam;
    }

    void SetHpAndCamp()
    {
        if (!m_bMaster && m_mtInfo.headType == Player_AllShow) m_head?.SetTeam(m_bTeam);
    }

    void OnHead(CThingHead head, CmdFspUIHead cmd)
    {
        switch (cmd.type)
        {
            case HeadCommand.Name:
                m_mtInfo.name = cmd.name;
                head.SetName(cmd.name);
                break;
            case HeadCommand.Level: head.SetLevel(cmd.lv); break;
            case HeadCommand.Health when HasCardHead || m_mtInfo.headType is Player_AllShow or Player_FriendShow:
                head.SetHp(cmd.curHp, cmd.maxHp);
                break;
            case HeadCommand.FloatingText: head.SetHud(cmd.hudText, cmd.hudType, cmd.damagePercent, cmd.isSkillDamage); break;
            case HeadCommand.Visible: head.SetHeadShow(cmd.bShow); break;
            case HeadCommand.LockMarker: head.SetLockBtn(cmd.bShow); break;
            case HeadCommand.Team:
                // Must come before SetHpAndCamp, which reads the m_bTeam set here.
                SetCamp(null, cmd.bTeam);
                SetHpAndCamp();
                break;
            // While the creature isn't visible the effect is skipped, not kept for later.
            case HeadCommand.Effect when IsVisible(): CreateEffect(cmd.effectId, cmd.effectBindPos, 1); break;
            case HeadCommand.Energy when HasCardHead: head.SetEnergy(cmd.curEnergy, cmd.maxEnergy); break;
            case HeadCommand.TestEnergy: head.ShowTestEnergy(); break;
        }
    }

    void OnBuffIcon(CmdFspBuffIcon cmd)
    {
        if (!HasCardHead || m_head == null) return;
        if (!cmd.bAdd)
        {
            m_head.RemoveShowIconBuff(cmd.iconId);
            return;
        }
        var row = CsvMgr.Instance.GetCsv<CsvBuffTextToIcon>(eAllCSV.eAC_CsvBuffTextToIcon)?.GetTextToIconCsvById(cmd.iconId);
        m_head.ShowIconBuff(cmd.iconId);
        // A row with Icon 7 gives 7; a missing table, a missing row or Icon 0 gives the command's
        // labelId.
        m_head.SetBuffHud(row is { Icon: >= 1 } ? row.Icon : cmd.labelId);
    }
}
