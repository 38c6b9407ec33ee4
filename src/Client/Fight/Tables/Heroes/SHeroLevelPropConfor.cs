namespace ZorvGame;

/// <summary>A hero's numbers at one level.</summary>
sealed class SHeroLevelPropConfor
{
    public int nHeroID;
    public int nHerolevel;
    public int nNormalSkillLevel;
    public int nMaxHP;
    public int nSpeed;
    public int nAttack;
    public int nDefence;
    public int nExp;
    public int nEnergyMax;
    public int nOnHitEarn;                              // no column feeds it
    public int nBulletMax;
}
