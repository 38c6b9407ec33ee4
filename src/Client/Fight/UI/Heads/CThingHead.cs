using System.Numerics;

namespace ZorvGame;

/// <summary>The bar above a creature's head. It shows nothing yet.</summary>
sealed class CThingHead
{
    public CThingHead(eShowHeadType type, long uid) { }

    public void UpdatePos(Vector3 world) { }
    public void SetName(string name) { }
    public void SetLevel(int level) { }
    public void SetLevel(int level, string text) { }
    public void SetTeam(bool isTeam) { }
    public void SetHp(float current, float max) { }
    public void SetEnergy(float current, float max) { }
    public void SetHud(string text, eHUDType type, float damagePercent, bool isSkillDamage) { }
    public void SetBuffHud(int labelId) { }
    public void SetHeadShow(bool show) { }
    public void SetHeadAlpha(float alpha) { }
    public void SetLockBtn(bool show) { }
    public void ShowIconBuff(int iconId) { }
    public void RemoveShowIconBuff(int iconId) { }
    public void SetCampIcon(int camp) { }
    public void RevertCampIcon() { }
    public void SetStarList(int stars, int stage) { }
    public void PlayShowCast(int skillId) { }
    public void PlayHideCast() { }
    public void ShowTestEnergy() { }
    public void RemoveHead() { }
}
