namespace ZorvGame;

/// <summary>Checks and starts requests for skills.</summary>
static class CSkillMgr
{
    public static bool ProcessSkillRequest(
        CCreature creature, int skillId, int level, CCreature? target, Vector2d startPos, Vector2d targetPos, Vector2d targetDir) => false;
}
