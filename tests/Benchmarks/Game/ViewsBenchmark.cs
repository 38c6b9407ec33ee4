/*
 * Measures a frame full of running figures, effects and sounds, and then the pool of effects
 * against plain copies. Run opens the sample scene, stops its show and its server so that nothing
 * else directs the figures, and fills the scene. PlayUntil steps the game through each stage of
 * loading, because timing must not begin before the entities have loaded or failed. The spark made
 * before the first measurement supplies the template for the second.
 */
using System.Numerics;
using Benchmarks.Measuring;
using Client.App;
using Engine;
using Engine.Frames;
using Engine.Scenes;
using Samples;
using ZorvGame;

namespace Benchmarks.Game;

/// <summary>A crowd of 60 running figures, 150 effects and 30 sounds, without drawing; and an effect from the pool.</summary>
static class ViewsBenchmark
{
    const int Archer = 100001, Raider = 110001, Attack = 10, Spark = 1, Burn = 2, Music = 400201;

    public static void Run()
    {
        using var stage = new GameStage();
        Host.Start(stage.Options);
        stage.Connect();
        Sample.Open("views");
        PlayUntil(static () => CMapMgr.Get() != null && SceneMgr.Instance.IsLoaded());
        Scene.Find("Game")!.Get<ViewsShow>()!.StopRoutines();
        GameServerManager.Instance.Stop();
        Clock.Scale = 1;

        CViewCreature[] crowd = [.. Enumerable.Range(0, 55).Select(n => Runner(n % 2 == 0 ? Raider : Archer, n))];
        PlayUntil(AllHaveLoaded);
        // 150 effects on 55 figures give the first 40 figures three each and the others two.
        for (var i = 0; i < 150; i++) CEffectMgr.Instance.Create(Burn, crowd[i % crowd.Length].GetEnt(), "hit");
        for (var i = 0; i < 29; i++) SoundMgr.Instance.PlaySound(Music);
        var spark = CEffectMgr.Instance.Create(Spark, Vector3.Zero, Vector3.Zero, 1000, 1);
        PlayUntil(AllHaveLoaded);
        var next = 0;
        FrameTime.Print("60 figures, 150 effects and 30 sounds, against a frame at 60 Hz", FrameTime.Measure(() =>
        {
            // The speed is divided by 60 to match the clock's step below, so a figure of speed 5
            // moves a twelfth of a unit.
            foreach (var view in crowd) view.SetPos(view.GetPos() + view.GetDir() * (view.GetSpeed() / 60));
            // One figure attacks in each frame, so the same one attacks again after 55 frames.
            crowd[next++ % crowd.Length].GetEnt()!.PlayAnima(Attack, BattleEntity.Tracked);
            Clock.Advance(1.0 / 60);
            Host.RunFrame();
        }), 1000.0 / 60);

        // The row's sound is left out, since the copy has none either.
        var resource = CEffectMgr.Instance.GetEffect(spark)!.m_ent.GetResource()!;
        BattleTables.Effect(Spark)!.soundId = 0;
        CEffectMgr.Instance.Destroy(spark);
        Ratio.Print("100 effects through the pool, against copies of their template", static () =>
        {
            for (var i = 0; i < 100; i++) CEffectMgr.Instance.Destroy(CEffectMgr.Instance.Create(Spark, Vector3.One, Vector3.Zero));
        }, () =>
        {
            for (var i = 0; i < 100; i++) resource.InstantiateSceneObject(null)!.DestroyNow();
        });
        Host.Stop();
        Statics.Reset();
    }

    static CViewCreature Runner(int resId, int number)
    {
        var view = CViewObjectMgr.Instance.Create<CViewCreature>();
        view.Create(new MtCreatureInfo { resId = resId, startPos = new Vector3(number, 0, 0), headPos = 2 }, null);
        view.SetPos(view.m_mtInfo.startPos);
        view.SetDir(Vector3.UnitZ);
        view.SetSpeed(5);
        view.DoCmd(new CmdFspMove(Vector3.UnitZ));
        return view;
    }

    /// <summary>The obstacles of a field have no model to load.</summary>
    static bool AllHaveLoaded() => EntityMgr.Instance.Live.All(static entity => entity.IsInited() || entity.HasFailed);

    /// <summary>
    /// Steps at least once before it asks, so the condition is judged after a frame has run. There
    /// is no time limit.
    /// </summary>
    static void PlayUntil(Func<bool> condition)
    {
        do GameStage.Step();
        while (!condition());
    }
}
