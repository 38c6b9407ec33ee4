/*
 * Carries one hero's identity, strength and starting state into a battle; StartGamePara lists
 * these and uses IsAlive to find whether a living hero remains.
 */
namespace ZorvGame;

/// <summary>One hero of a battle request.</summary>
sealed class StartHeroPara
{
    public int HeroId;
    public int Level;
    public int StarNum;

    /// <summary>The follow role: 1 carry, 2 tank, 3 support.</summary>
    public int HeroType;
    public int[]? SkillLv;

    /// <summary>A fixed-point fraction of full health.</summary>
    public long startHPPer = 65536;
    public long startEnergy;
    /// <summary>
    /// Says whether startEnergy is an amount or a fraction of the maximum.
    /// </summary>
    public EnumValueType startEnergyType;
    public ushort CampId = 1;
    public Vector2d startPos;
    public int startDir;
    public int BattleIndex;
    public int Force;
    public PropInput[]? PropInput;

    /// <summary>
    /// 32768 is half health and alive; zero or less is dead.
    /// </summary>
    public bool IsAlive => startHPPer > 0;

    public StartHeroPara() { }

    /// <summary>
    /// Fields without a parameter keep their defaults, such as camp 1.
    /// </summary>
    public StartHeroPara(int heroId, int level, int starNum, int herotype, int[]? skillLv, long startHPPer, long startEnergyVal,
        EnumValueType startEnergyType)
    {
        HeroId = heroId;
        Level = level;
        StarNum = starNum;
        HeroType = herotype;
        SkillLv = skillLv;
        this.startHPPer = startHPPer;
        startEnergy = startEnergyVal;
        this.startEnergyType = startEnergyType;
    }
}
