using System.Numerics;
using Client.Tests.Fight.Simulation;
using ZorvGame;
using static ZorvGame.CreatureProp;

namespace Client.Tests.Fight.Skills;

/// <summary>
/// A battle in which nobody acts by himself. Heroes 1 to 3 and the biter have attack 100, so that a plain hit of the biter on hero 1
/// deals 83; a hero's hits are spread by 5 %.
/// </summary>
public abstract class SkillTest : BattleTest
{
    protected const int Biter = 11, Boss = 18;
    protected const int Strike = 1101, Damage = 7001, Stun = 7014;

    protected SkillTest()
    {
        Views = new RecordingViews { StaticData = Battle.Views.StaticData };
        BattleOutput.Views = Views;
    }

    private protected RecordingViews Views { get; }

    /// <summary>The companions stand aside, at (20, 20) and (22, 20).</summary>
    protected static void Begin(params int[] heroIds)
    {
        Start(EmptyField, heroIds);
        CPlayerMgr.StopAllPlayerAI();
        foreach (var (index, hero) in CPlayerMgr.All().Where(static hero => !hero.IsMaster()).Index())
            hero.SetPos(new Vector2d(20 + 2 * index, 20));
    }

    private protected static CMonster Place(float x, float y, int monsterId = Biter, int dir = 180)
    {
        var monster = Spawn(monsterId, x, y, dir);
        monster.m_AiMonster?.IsPause = true;
        return monster;
    }

    /// <summary>Casts at once, aimed at a creature or else along the caster's facing.</summary>
    private protected static void Use(CCreature caster, int skillId, CCreature? target = null) =>
        caster.PushCommand(new CmdFspLogicSendSkill(
        skillId, target, (target ?? caster).m_curPos,
        target == null ? caster.m_dirPos : CAlgoFP.CalcDir(target.m_curPos, caster.m_curPos)));

    /// <summary>Applies an impact as a hit of a skill would.</summary>
    private protected static void Give(int impactId, CCreature receiver, CCreature? sender = null, int skillId = Strike,
        bool critical = false)
    {
        sender ??= receiver;
        using var impact = CImpactMgr.Create(impactId, skillId, sender)!;
        Combat.GetResultImpact(sender, receiver, impact, skillId, critical);
        Map.RegisterImpactEvent(receiver, sender, impact);
    }

    /// <summary>Steps, and lists the steps, counted from 1, in which a creature has lost health.</summary>
    private protected static string HitFrames(CCreature creature, int steps)
    {
        List<int> frames = [];
        for (var step = 1; step <= steps; step++)
        {
            var before = creature.GetHP();
            Steps();
            if (creature.GetHP() < before) frames.Add(step);
        }
        return string.Join(' ', frames);
    }

    private protected static int Attack(CCreature creature) => creature.GetPropNum(CREATURE_PROPID_RUNE_ATTACK);

    private protected static Vector2d Rounded(Vector2d pos) => new(FixedMath.RoundToInt(pos.x), FixedMath.RoundToInt(pos.y));

    /// <summary>Notes which effects are played; the handle of each is its number in the list, from 1.</summary>
    private protected sealed class RecordingViews : PlainViews
    {
        public List<int> Effects { get; } = [];
        public List<int> Destroyed { get; } = [];
        public Vector3 Forward { get; private set; }

        public override int CreateEffect(int effectId, Vector3 pos, Vector3 rotation, float seconds = 0, float scale = 1,
            Action<int>? loaded = null) => Note(effectId);

        public override int CreateEffect(int effectId, CViewObject view, int bindType, float scale = 1,
            Action<int>? loaded = null) => Note(effectId);

        public override void PlaceEffect(int handle, Vector3 pos, Vector3 forward) => Forward = forward;

        public override void DestroyEffect(int handle) => Destroyed.Add(Effects[handle - 1]);

        int Note(int effectId)
        {
            if (effectId == 0) return 0;
            Effects.Add(effectId);
            return Effects.Count;
        }
    }
}
