namespace ZorvGame;

/// <summary>The kinds of skill objects.</summary>
enum eSkillLogic { SkillBase, SkillFly, SkillFlyDeley, SkillBarrier, skillReach }
