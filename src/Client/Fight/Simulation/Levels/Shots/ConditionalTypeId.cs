namespace ZorvGame;

/// <summary>The conditions that complete a shot; ShotCondition has their tests.</summary>
enum ConditionalTypeId
{
    Default,
    DurationTime,
    NoMonster,
    NoMonsterOrDurationTime,
    NoMonsterAndLimitDuration,
    NoMapAreaObj,
    NoOilDrum,
    NoTreasureChest,
    NoNormalMonster,
    TimeWithActionTime,
    WaitTrigger = 100,
}
