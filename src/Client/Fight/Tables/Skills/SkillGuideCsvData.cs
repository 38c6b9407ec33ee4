namespace ZorvGame;

/// <summary>The skill prompts of one map.</summary>
sealed class SkillGuideCsvData
{
    public string? MapId;                               // no column feeds it
    public List<SkillGuideSingleData> GuideDataList = [];

    public SkillGuideSingleData? GetSingleData(int heroType, int times)
    {
        foreach (var prompt in GuideDataList)
            if (prompt.HeroType == heroType && prompt.Times == times) return prompt;
        return null;
    }
}
