using Samples;
using ZorvGame;
using static ZorvGame.CreatureProp;

namespace Benchmarks.Game;

/// <summary>Two crowds of fifty face each other, and everybody casts one of the sample heroes' skills once a second.</summary>
static class SkillsBenchmark
{
    const int PracticeGround = 20, Raider = 2001, Crowd = 50, FramesPerCast = 16, WarmUpSteps = 400;

    /// <summary>An arrow, a chasing bolt, a thrown pot, rockets that leave burns, and a rain of arrows.</summary>
    static readonly int[] s_skills = [101, 301, 401, 402, 101, 301, 401, 102];

    /// <summary>A shield, a cure over time and more attack, for everybody and for good.</summary>
    static readonly int[] s_lasting = [4, 6, 10];

    static readonly List<CCreature> s_fighters = [];
    static readonly CmdFspLogicSendSkill s_command = new();

    public static void Run()
    {
        var objects = 0;
        var impacts = 0;
        BattleBenchmark.Measure("100 creatures that each cast once a second", Start, () =>
        {
            CastDue();
            objects = CSkillObjectMgr.All().Count;
            impacts = 0;
            foreach (var fighter in s_fighters) impacts += fighter.ImpactGetImpactList().Count;
        });
        Console.WriteLine($"  at the last step: {objects} skill objects and {impacts} lasting impacts");
    }

    static void Start()
    {
        StartMessages.For(PlainBattle.Request(PracticeGround, 1)).OnRecv();
        var map = CMapMgr.Get()!;
        foreach (var placed in CMonsterMgr.All().ToArray()) map.Leave(placed);
        s_fighters.Clear();
        for (var i = 0; i < 2 * Crowd; i++)
        {
            var (side, place) = Math.DivRem(i, Crowd);
            var fighter = map.CreateMonster(Raider, new Vector2d(26 + place % 25 * 3, 60 + side * 14 + place / 25 * 3), side * 180)!;
            fighter.m_AiMonster!.IsPause = true;
            fighter.Editor_NoCD = true;
            fighter.SetPropNum(CREATURE_PROPID_REALCAMP, CCreature.PlayerSide + side);
            fighter.SetPropNum(CREATURE_PROPID_HPMAXCUR, 100_000_000);
            fighter.SetHp(100_000_000);
            foreach (var impactId in s_lasting)
            {
                using var impact = CImpactMgr.InitImpactFromData(impactId, 0, fighter, continuance: CImpact.Endless)!;
                map.RegisterImpactEvent(fighter, fighter, impact);
            }
            s_fighters.Add(fighter);
        }

        // Fills the pools and the taunt tables.
        for (var step = 0; step < WarmUpSteps; step++)
        {
            CastDue();
            PlainBattle.Logic.FixedUpdate();
        }
    }

    /// <summary>The commands are pushed directly, since the messages of the frame record would be the only garbage.</summary>
    static void CastDue()
    {
        for (var i = PlainBattle.Frame % FramesPerCast; i < s_fighters.Count; i += FramesPerCast)
        {
            CCreature caster = s_fighters[i], target = s_fighters[(i + Crowd) % s_fighters.Count];

            // A hit holds a monster, which would then drop its command.
            caster.SetActionTime(0);
            caster.PushCommand(s_command.Set(s_skills[i % s_skills.Length], target, target.m_curPos,
                CAlgoFP.CalcDir(target.m_curPos, caster.m_curPos)));
        }
    }
}
