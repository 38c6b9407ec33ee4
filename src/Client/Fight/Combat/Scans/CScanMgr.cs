namespace ZorvGame;

/// <summary>Holds one shared scanner for each kind of scan. CMap.Scan runs them.</summary>
sealed class CScanMgr : ServerSingleton<CScanMgr>
{
    public static CScanAeSkill ScanAeSkill { get; } = new();

    public static CScanEnemy ScanEnemy { get; } = new();

    public static CScanAeSkillFly ScanAeSkillFly { get; } = new();

    public static CScanAeSkillBarrier ScanAeSkillBarrier { get; } = new();
}
