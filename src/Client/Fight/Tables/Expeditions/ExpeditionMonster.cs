namespace ZorvGame;

/// <summary>The base rows of expedition monsters: monster rows from a shorter list of columns. All are enemies with a head bar.</summary>
sealed class ExpeditionMonster() : KeyedTable<int, MonsterCSV>(RepeatedKey.KeepFirstAndLog("ExpeditionMonster表中有重复id:{0}"))
{
    public Dictionary<int, MonsterCSV> m_dicData => Rows;

    public override RowLayout Layout => field ??= base.Layout.Pick(
        "ID", "strRemark", "VolRatio", "lai", "nNpcModelID", "lMoveSpeed", "lSkill", "DieEffect", "DieSkill", "DieLeaveTime",
        "EnergyWorth", "HPHeight", "IsBoss", "RageHpPercent", "RageSkillId", "CanBeLock", "BornAction");

    public static ExpeditionMonster CreateCSV() => new();

    public MonsterCSV? GetMonsterCSV(int id) => Rows.Find(id);

    protected override MonsterCSV CreateRow(int rowIndex) =>
        new() { Type = (int)eMonsterType.MONSTER_TYPE_MONSTER, lCamp = CCreature.EnemySide };
}
