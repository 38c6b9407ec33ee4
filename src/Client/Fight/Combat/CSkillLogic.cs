namespace ZorvGame;

/// <summary>The movement logic of a skill.</summary>
partial class CSkillLogic
{
    public enum eCSkillLogicType { CSkill000, CSkill001, CSkill002, CSkill003, CSkill004, CSkill005, CSkill006 }
}
