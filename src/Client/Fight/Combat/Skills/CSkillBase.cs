namespace ZorvGame;

/// <summary>A creature's record about one skill.</summary>
abstract class CSkillBase
{
    /// <summary>Null while the record is empty.</summary>
    public SkillCsvInfo? Row { get; protected set; }

    /// <summary>-1 while the record is empty.</summary>
    public int mSkillId => Row?.Id ?? -1;
}
