using Xunit;
using ZorvGame;
using static ZorvGame.CreatureProp;
using static ZorvGame.DState;

namespace Client.Tests.Fight.Skills;

/// <summary>Row 7000 + N of the test tables has logic N. The hero starts with 600 of 1,000 health and 300 energy.</summary>
public sealed class ImpactLogicTests : SkillTest
{
    const int Ultimate = 1102, Charge = 2110;

    CMonster _foe = null!, _neighbour = null!, _boss = null!;
    int _launches;

    public static TheoryData<int> LogicIds => [.. CLogicMgr.ImpactLogicIds];

    static CPlayer Second => CPlayerMgr.Get(2)!;

    [Theory]
    [MemberData(nameof(LogicIds))]
    public void Each_logic_makes_its_change_and_leaves_what_it_should(int logicId)
    {
        Begin(1, 2, 3);
        _foe = Place(64, 36);
        _neighbour = Place(66, 38);
        _boss = Place(64, 60, Boss);
        Hero.SetHp(600);
        Hero.SetPropNum(CREATURE_PROPID_ENERGY, 300);
        Views.Listener = (_, cmd) => _launches += cmd is CmdFspSendSkill ? 1 : 0;
        var row = RowOf(logicId);
        var holder = row.Holder ?? Hero;

        row.Before?.Invoke();
        Give(7000 + logicId, holder, row.Sender, row.Skill);
        row.Then?.Invoke();
        Assert.Equal(row.During, $"{row.Read()}");

        for (var step = 0; step < 40; step++)
        {
            CMonsterMgr.All().ToList().ForEach(static monster => monster.m_AiMonster?.IsPause = true);
            Steps();
        }
        holder.ImpactDispelSpecificImpactByTypeId(7000 + logicId);
        Assert.Equal(row.After ?? row.During, $"{row.Read()}");
    }

    static string Summoned(int monsterId) =>
        string.Join(' ', CMonsterMgr.GetMonsters(monsterId).Select(static monster => monster.m_DefaultPos));

    /// <summary>The marker that most triggers apply gives 7 attack for a second.</summary>
    static Row Marks(CCreature creature, Action? then = null) => new(() => Attack(creature), "107", "100") { Then = then };

    static Row Sets(DState state) => new(() => Hero.CheckState(state), "True", "False");

    static Row Changes(CreatureProp prop, int during, int after) => new(() => Hero.GetPropNum(prop), $"{during}", $"{after}");

    Row RowOf(int logicId) => logicId switch
    {
        0 => new(() => Hero.ImpactGetImpactList().Count, "1", "0"),
        1 => Changes(CREATURE_PROPID_HPCUR, 517, 517) with { Sender = _foe },
        2 => Changes(CREATURE_PROPID_BULLETNUM, 6, 6) with { Before = () => Hero.SetPropNum(CREATURE_PROPID_BULLETNUM, 0) },
        6 => new(() => (Hero.CheckState(State_Jump), Rounded(Hero.m_curPos)), "(True, (64, 32))", "(False, (64, 53))")
        {
            Before = () => Hero.GetTarDepParams(Strike).m_targetPosition = new Vector2d(64, 52),
        },
        14 => Sets(State_Faint),
        15 => Changes(CREATURE_PROPID_RUNE_ATTACK, 200, 130),
        16 => new(() => Summoned(BattleIds.DefaultMinion), "(40, 50)"),
        17 => new(() => _boss.CheckState(Rage), "True") { Holder = _boss },
        18 => new(() => Views.Effects.Single(), "7"),
        19 => new(() => (_foe.CheckState(State_Jump), Hero.GetHP()), "(True, 517)", "(False, 351)")
        {
            Holder = _foe,
            Skill = Charge,
            Before = PrepareCharge,
        },
        20 => Changes(CREATURE_PROPID_HPCUR, 700, 800),
        21 => Changes(CREATURE_SHIELD, 80, 0),
        22 => Sets(State_Blind),
        24 => new(
            () => (Summoned(BattleIds.GuardMonster),
                CMonsterMgr.GetMonster(BattleIds.GuardMonster)!.ImpactGetImpactList().Single().m_typeId),
            "((66, 30.5) (62, 30.5), 1500101012)"),
        25 => new(() => (CMonsterMgr.GetMonster(BattleIds.ShieldMonster)!.GetHP(), Summoned(BattleIds.ShieldMonster)),
            "(4900, (35.3333, 30))")
        {
            Then = () => Second.OnDamage(100, _foe),
        },
        26 => new(() => (Hero.GetHP(), _foe.GetHP()), "(600, 900)") { Sender = _foe, Then = () => Hero.OnDamage(100, _boss) },
        27 => new(() => Summoned(BattleIds.DefaultMinion), "(64, 37) (67, 37) (61, 37)"),
        30 => new(() => _launches, "1", "3"),
        31 => new(() => _foe.IsDie(), "False", "True") { Holder = _foe },
        32 => new(() => _boss.GetPropNum(CREATURE_PROPID_RUNE_DEFENCE), "50", "20"),
        33 or 133 => Marks(Hero, () => Hero.OnDamage(101, _foe)),
        34 => Changes(CREATURE_PROPID_NUMERIC, 5, 5) with { Then = () => _foe.OnDamage(1, Hero) },
        35 => Changes(CREATURE_PROPID_RUNE_DEFENCE, 120, 20),
        36 or 136 => new(() => _foe.GetHP(), "850") { Then = () => _foe.OnDamage(100, Hero) },
        37 => new(() => Summoned(BattleIds.DefaultMinion), "(66, 37) (62, 37)"),
        101 => Changes(CREATURE_PROPID_HPCUR, 552, 552) with { Sender = _foe },
        102 => Marks(Second),
        103 => Marks(Hero, () => Use(Hero, Strike, _foe)),
        104 or 106 => Marks(_foe, () => Use(Hero, Strike, _foe)),
        105 => Marks(Hero),
        107 => Marks(_foe, () => Second.OnDamage(5000, _foe)) with { Holder = _foe },
        108 => Marks(Hero, () => Use(Second, Ultimate)),
        109 => Marks(Hero) with { Before = () => Give(7121, Hero) },
        110 => new(() => (Attack(_foe), Attack(_neighbour)), "(100, 107)", "(100, 100)") { Then = () => Use(Hero, Strike, _foe) },
        115 => Changes(CREATURE_PROPID_RUNE_ATTACK, 109, 100),
        116 => Changes(CREATURE_PROPID_RUNE_ATTACK, 125, 125),
        117 => new(() => (Attack(Hero), Attack(Second), Attack(_foe)), "(170, 170, 100)", "(100, 100, 100)"),
        118 => new(() => (Hero.GetPropNum(CREATURE_PROPID_NUMERIC), Hero.GetPropNum(CREATURE_PROPID_NUMERIC_2)), "(0, 4)")
        {
            Before = () => Hero.SetPropNum(CREATURE_PROPID_NUMERIC, 4),
        },
        120 => Changes(CREATURE_PROPID_HPCUR, 650, 670),
        121 => new(() => (Hero.GetHP(), Hero.IsOwnShieldImpact()), "(500, False)") { Then = () => Hero.OnDamage(400, _foe) },
        122 => Sets(PassiveSkillUnlimited),
        123 => Changes(CREATURE_PROPID_ENERGY, 200, 180),
        134 => Marks(Hero, () => _foe.OnDamage(1, Hero, skillId: Strike)),
        137 => Marks(Second, () => Second.OnDamage(1001, _foe)),
        140 => Marks(Hero, () => Hero.AddPropNum(CREATURE_PROPID_ENERGY, 200)),
        141 => Changes(CREATURE_PROPID_RUNE_ATTACK, 113, 100) with { Then = () => Hero.AddPropNum(CREATURE_PROPID_RUNE_DEFENCE, 50) },
        142 => Marks(Second, () => Use(Hero, Strike, _foe)),
        151 =>
            Changes(CREATURE_PROPID_HPCUR, 456, 456) with { Sender = _foe, Before = () => _foe.SetPropNum(CREATURE_PROPID_NUMERIC_2, 3) },
        _ => throw new ArgumentException($"Impact logic {logicId} has no row in this test"),
    };

    void PrepareCharge()
    {
        _foe.GetSkillInfo(Charge).AssignSkill(BattleTables.Skill(Charge)!);
        _foe.GetSkillInfo(Charge).AssignSkillData(CGlobalCommonMgr.GetCSVSkillData(Charge));
    }

    /// <summary>What Read shows once the impact has been applied and Then has happened, and after its end if that differs.</summary>
    sealed record Row(Func<object> Read, string During, string? After = null)
    {
        /// <summary>Null for the hero.</summary>
        public CCreature? Holder { get; init; }

        /// <summary>Null for the holder.</summary>
        public CCreature? Sender { get; init; }

        public int Skill { get; init; } = Strike;
        public Action? Before { get; init; }
        public Action? Then { get; init; }
    }
}
