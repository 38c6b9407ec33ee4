using System.Numerics;
using Client.Presentation.Props;
using Engine.Objects;
using Xunit;
using ZorvGame;
using static ZorvGame.eMTShowState;
using static ZorvGame.SBindPont;

namespace Fight.Tests.Views;

public sealed class CreatureViewTests : ViewTest
{
    const int Attack = 10, CastRing = 310000104, CoinCollect = 330000004;

    public CreatureViewTests() => Start();

    static CmdFspMove Move(MoveEnum way = MoveEnum.eFront) =>
        ViewCommands.Move(Vector3.UnitZ, way, isInCombat: false, animate: true, isSprint: false);

    static Transform[] Bones(NewEntity model)
    {
        List<Transform> bones = [];
        model.m_object!.GetAllBelow(bones);
        return [.. bones];
    }

    /// <summary>All that a player could see of a figure.</summary>
    static string Describe(BattleEntity model)
    {
        var material = model.m_listRenderer[0].Material;
        var animator = model.cacheAnimator!;
        string[] values = ["_TintColor", "_Tint", "_TwinkleBlendValue", "_SkillStateLightCof"];
        return string.Join('\n', Bones(model)
            .Select(static bone => $"{bone.Name} {bone.LocalPosition:0.00} {bone.LocalRotation.AsVector4():0.00} {bone.LocalScale:0.00}")
            .Concat(values.Select(name => $"{material.Get(name).Color}"))
            .Append(
                $"{material.Shader.Name} {model.m_listRenderer[0].Enabled} {animator.Current().Name} {animator.GetLayerWeight(1)} "
                    + $"{animator.Speed} {model.m_dead} {model.m_object!.Tag}"));
    }

    [Fact]
    public void A_figure_that_died_hidden_flashing_and_highlighted_leaves_the_pool_like_a_new_one()
    {
        var old = LoadCreature(Archer);
        var model = old.GetEnt()!;
        old.DoCmd(Move());
        old.DoCmd(ViewCommands.Buff(true, Burn, (int)eBindType.Hit));
        old.TweenShowCast(1, 100);
        old.SetAccelerate(2);
        old.SetBarrierData(Vector3.One, 90, new Vector3(2));
        model.SetColor(Engine.Color.Black);
        old.DoCmd(ViewCommands.State(OnHit, true));
        Play(0.1);
        old.DoCmd(ViewCommands.Life(alive: false, 1));
        Play(1);
        old.DoCmd(ViewCommands.State(AlphaToHide, true));
        Play(0.5);
        Assert.False(model.GetActive());
        BattleOutput.Views.ScaleModel(old, 3, 10);
        old.DoCmd(CmdFspMtBaseDestory.Shared);
        Frame();
        Assert.Equal((0, 0), (Effects.Count, ShaderMgr.Instance.Count));

        var reused = NewCreature(Archer);
        var fresh = NewCreature(Archer);
        Play(0.5);
        Assert.Same(model, reused.GetEnt());
        Assert.Equal(Describe(fresh.GetEnt()!), Describe(model));
    }

    [Fact]
    public void Commands_that_come_before_the_model_are_kept_as_they_were()
    {
        var hero = LoadCreature(Archer);
        var runner = NewCreature(Raider);
        var stopped = NewCreature(Raider);
        var victim = NewCreature(Raider);
        runner.DoCmd(Move());
        runner.DoCmd(ViewCommands.Buff(true, Burn, (int)eBindType.Hit));
        runner.DoCmd(ViewCommands.Buff(true, Burn, (int)eBindType.Hit));
        stopped.DoCmd(Move());
        stopped.DoCmd(CmdFspStopMove.Shared);
        victim.DoCmd(ViewCommands.Life(alive: false, 2, eMonsterType.MONSTER_TYPE_MONSTER, hero.m_listEnt[0]));

        // The logic reuses its command objects.
        ViewCommands.Move(default, MoveEnum.eBack, false, animate: false, false);
        ViewCommands.Life(alive: true, 1);
        PlayUntil(() => victim.GetEnt()!.IsInited());
        Play(0.3);
        Assert.Equal(["run", "stand", "die"],
            new[] { runner, stopped, victim }.Select(static view => view.GetEnt()!.cacheAnimator!.Current().Name));
        Assert.Equal(victim.m_listEnt[0], victim.GetObject()!.Get<EntityData>()!.Hid);
        Assert.Single(Views.OfType<CViewDropCoins>());
        Assert.Same(runner.GetEnt()!.GetBone("hit"), Assert.Single(LiveEffects(Burn)).m_entityInfo.m_parent);
    }

    [Fact]
    public void A_creature_comes_back_from_hiding_and_from_death()
    {
        var view = LoadCreature(Archer);
        var model = view.GetEnt()!;
        var animator = view.GetEnt()!.cacheAnimator!;
        view.DoCmd(ViewCommands.Buff(true, Burn, (int)eBindType.Hit));
        var burn = LiveEffects(Burn)[0];
        PlayUntil(burn.IsInited);
        view.DoCmd(ViewCommands.State(AlphaToHide, true));
        view.DoCmd(ViewCommands.State(OnHit, true));
        Play(0.4);
        Assert.Equal((false, false), (model.GetActive(), burn.GetActive()));
        view.DoCmd(ViewCommands.State(AlphaToHide, false));
        Assert.True(Near(model.GetPos(), view.GetPos()) && Near(burn.GetPos(), model.GetBone("hit")!.Position) && burn.GetActive()
            && animator.Enabled);

        view.DoCmd(Move());
        view.DoCmd(ViewCommands.Life(alive: false, 1));
        Play(0.3);
        Assert.Equal(("die", 0), (animator.Current().Name, animator.GetLayerWeight(1)));
        view.DoCmd(ViewCommands.Life(alive: true, 1));
        Play(0.6);
        Assert.Equal(("stand", 1, 0), (animator.Current().Name, animator.GetLayerWeight(1), animator.GetFloat("forward")));
    }

    [Fact]
    public void An_attack_while_running_moves_only_the_upper_body()
    {
        var plain = NewCreature(Archer);
        var attacker = NewCreature(Archer);
        PlayUntil(() => attacker.GetEnt()!.IsInited());
        plain.DoCmd(Move());
        attacker.DoCmd(Move());
        Play(0.6);
        attacker.GetEnt()!.PlayAnima(Attack);
        Play(0.25);
        var chest = attacker.GetEnt()!.GetBone("chest")!;
        Transform[] moved = [.. Bones(attacker.GetEnt()!).Zip(Bones(plain.GetEnt()!))
            .Where(static pair => pair.First.LocalRotation != pair.Second.LocalRotation).Select(static pair => pair.First)];
        Assert.NotEmpty(moved);
        Assert.All(moved, bone => Assert.True(bone.IsBelow(chest), bone.Name));
    }

    [Fact]
    public void A_winner_who_runs_on_cheers_whenever_he_stands()
    {
        var view = LoadCreature(Archer);
        var animator = view.GetEnt()!.cacheAnimator!;
        string PlayedAfter(IFspCmdType cmd)
        {
            view.DoCmd(cmd);
            Play(0.3);
            return animator.Current().Name;
        }

        IFspCmdType[] commands = [Move(), ViewCommands.State(Win, true), CmdFspStopMove.Shared, Move(), CmdFspStopMove.Shared];
        Assert.Equal(["stand", "stand", "cheer", "stand", "cheer"], commands.Select(PlayedAfter));
    }

    [Fact]
    public void A_stunned_winner_cheers()
    {
        var view = LoadCreature(Archer);
        view.DoCmd(ViewCommands.State(Faint, true));
        Play(0.3);
        view.DoCmd(ViewCommands.State(Win, true));
        Play(0.6);
        Assert.Equal("cheer", view.GetEnt()!.cacheAnimator!.Current().Name);
    }

    [Fact]
    public void The_controlled_hero_s_legs_follow_his_way_as_seen_from_his_facing()
    {
        var view = LoadCreature(Archer);
        var animator = view.GetEnt()!.cacheAnimator!;
        view.SetMaster(true);
        view.SetDir(Vector3.UnitZ);
        view.DoCmd(Move(MoveEnum.eLeft));
        foreach (var (facing, sideslip, forward) in new[] { (Vector3.UnitZ, 0, 5), (Vector3.UnitX, -3.6f, 0), (-Vector3.UnitZ, 0, -3.48f),
            (-Vector3.UnitX, 3.6f, 0f) })
        {
            view.DoCmd(ViewCommands.Rotation(facing, direct: false));
            Play(0.8);
            Assert.Equal((sideslip, forward), (animator.GetFloat("sideslip"), animator.GetFloat("forward")));
        }

        // A wall stops him, though he still tries to walk on.
        view.SetDir(Vector3.Zero);
        Play(0.6);
        Assert.Equal((0, 0), (animator.GetFloat("sideslip"), animator.GetFloat("forward")));
        view.SetDir(Vector3.UnitZ);
        Play(0.6);
        Assert.Equal(3.6f, animator.GetFloat("sideslip"));

        // A move that stops in its first frame.
        view.DoCmd(CmdFspStopMove.Shared);
        Play(0.6);
        view.DoCmd(Move());
        view.DoCmd(CmdFspStopMove.Shared);
        Play(0.6);
        Assert.Equal(0, animator.GetFloat("sideslip"));
    }

    [Fact]
    public void Coins_spill_spin_and_are_collected_or_else_cleared_for_good()
    {
        var hero = LoadCreature(Archer);
        var victim = LoadCreature(Raider);
        Load<NewEntity>(eEntityType.eNone, Coin).SetShow(false);
        hero.GetEnt()!.SetPos(new Vector3(8, 0, 4));
        NewEntity[] Drop()
        {
            CViewObjectMgr.Instance.Create<CViewDropCoins>().Init(victim, hero.GetEnt());
            Play(1.4);
            return [.. Live(Coin).Where(static coin => coin.GetActive())];
        }

        var coins = Drop();
        Assert.InRange(coins.Length, 3, 4);
        Assert.All(coins, coin => Assert.True(Near(coin.GetPos(), victim.GetPos(), 0.601f) && coin.GetRotate().Y > 0));
        Assert.Single(coins, static coin => coin.m_transform!.Find("Particle")!.SceneObject.Active);
        Play(2.45);
        Assert.Equal((2, 1, 1), (Views.Count, Live(Coin).Length, LiveEffects(CoinCollect).Length));

        coins = Drop();
        Play(1.7);
        CViewObjectMgr.Instance.ClearDropCoins();
        Frames(2);
        var pooled = coins.Select(static coin => coin.m_transform!.World).ToArray();
        Play(0.2);
        Assert.Equal(pooled, coins.Select(static coin => coin.m_transform!.World));
        Assert.Equal(2, Views.Count);
    }

    [Fact]
    public void A_frame_in_which_nothing_is_made_allocates_nothing()
    {
        var view = LoadCreature(Archer);
        view.SetMaster(true);
        view.SetSpeed(1);
        CameraMgr.Instance.InitCamera(view);
        view.TweenShowCast(1, 100);
        view.DoCmd(ViewCommands.Buff(true, Burn, (int)eBindType.CreaturePos));
        PlayUntil(() => LiveEffects(Burn)[0].IsInited() && LiveEffects(CastRing)[0].IsInited()
            && Entities.Live.All(static entity => entity.IsInited()));
        Assert.Equal(0, LeastAllocation(() =>
        {
            view.DoCmd(Move());
            view.DoCmd(ViewCommands.State(OnHit, true));
            view.GetEnt()!.PlayAnima(Attack, BattleEntity.Tracked);
            Frames(20);
            view.DoCmd(CmdFspStopMove.Shared);
            Frames(20);
        }));
    }
}
