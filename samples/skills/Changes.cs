using ZorvGame;
using static ZorvGame.CreatureProp;

namespace Samples;

/// <summary>Watches one creature from frame to frame, and notes in single words what has happened to it.</summary>
sealed class Changes(CCreature creature)
{
    static readonly CreatureProp[] s_lasting = [CREATURE_PROPID_RUNE_ATTACK, CREATURE_PROPID_RUNE_DEFENCE, CREATURE_PROPID_MOVESPEEDLEVEL,
        CREATURE_PROPID_STATE];

    readonly int[] _before = [.. s_lasting.Select(creature.GetPropNum)];
    readonly Vector2d _start = creature.m_curPos;
    readonly SortedSet<Word> _seen = [];
    int _health = creature.GetHP();
    int _bullets = creature.GetBulletNum();

    enum Word { hit, healed, burning, stunned, shielded, stronger, moved, raging, reloaded }

    /// <summary>In how many frames the creature has lost health.</summary>
    public int Hits { get; private set; }

    /// <summary>Whether no impact is left, and attack, defence, speed and states are as at first. A rage is meant to stay.</summary>
    public bool IsTakenBack =>
        creature.ImpactGetImpactList().Count == 0
            && (creature.CheckState(DState.Rage) || s_lasting.Select(creature.GetPropNum).SequenceEqual(_before));

    public void Look()
    {
        if (creature.GetHP() < _health) Hits++;
        Note(Word.hit, creature.GetHP() < _health);
        Note(Word.healed, creature.GetHP() > _health);
        Note(Word.burning, creature.ImpactGetImpactList().Any(static impact => impact.GetLogic() is DamageLogic));
        Note(Word.stunned, creature.CheckState(DState.State_Faint));
        Note(Word.shielded, creature.IsOwnShieldImpact());
        Note(Word.stronger, creature.GetPropNum(CREATURE_PROPID_RUNE_ATTACK) > _before[0]);
        Note(Word.moved, creature.m_curPos != _start);
        Note(Word.raging, creature.CheckState(DState.Rage));
        Note(Word.reloaded, creature.GetBulletNum() > _bullets);
        _health = creature.GetHP();
        _bullets = creature.GetBulletNum();
    }

    public override string ToString() => string.Join(' ', _seen);

    void Note(Word word, bool holds)
    {
        if (holds) _seen.Add(word);
    }
}
