namespace ZorvGame;

/// <summary>Small helpers of the fight game around fixed-point vectors and skills.</summary>
static class UtilFightGame
{
    public static Vector3d Vector2ToVector3(Vector2d v) => v.ToVector3d();

    /// <summary>The pair (cosine, sine) of an angle in whole degrees.</summary>
    public static Vector2d CreateRotation(int degrees) => Vector2d.CreateRotation(degrees);

    /// <summary>Whether a skill's damage counts as skill damage; false for an unknown id.</summary>
    public static bool IsSkill(int skillId) => skillId > 0 && BattleTables.Skill(skillId) is { IsSkill: true };
}
