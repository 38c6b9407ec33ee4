namespace ZorvGame;

/// <summary>Which kind of view presents a skill.</summary>
sealed class SkillShowCsvData
{
    [Column(0)] public int skillID;                     // a skill's ShowId
    [Column(1, IsRead = false)] public string skillName = "";
    [Column(2)] public eSkillShowType showType;
    [Column(3)] public int lifeTime;                    // milliseconds

    public SkillShowCsvData Clone() => (SkillShowCsvData)MemberwiseClone();
}
