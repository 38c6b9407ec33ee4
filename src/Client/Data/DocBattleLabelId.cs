namespace Client.Data;

/// <summary>The rows of "doc_battle".</summary>
enum DocBattleLabelId
{
    Missed = 1,
    Dodged,
    Second,
    KillRecoverEnergy,
    IncreasedDamage,
    DecreasedDamage,
    IncreasedDefense,
    DecreaseDefense,
    SpeedUpSkill,
    SlowDownSkill,
    IncreasedEnergyRecover,
    DecreaseEnergyRecover,
    ImmuneControll,
    ImmuneDamage,
    DecreaseShield,
}
