using System.Collections;
using Engine.Inputs;
using Engine.Routines;
using ZorvGame;

namespace Samples;

/// <summary>
/// The practice ground, where Space strikes the nearest dummy. Without a window the hero walks along a cart and into the far wall,
/// and strikes a dummy down. He does so twice, once with a pause, and both runs must be the same in every frame.
/// </summary>
sealed class CreaturesShow : BattleShow
{
    const int PracticeGround = 20, Damage = 250;

    // The route, in logic frames.
    const int PauseFrame = 40, FirstStrikeFrame = 200, Strikes = 4, LastFrame = 240;

    /// <summary>Straight ahead of the cart's right end, less than a step from the wall at y = 112.</summary>
    static Vector2d RouteEnd => new(70.5f, 111.75f);

    protected override void Play()
    {
        Battle.Views.StaticData = PlainBattle.Grid("practice");
        PlainBattle.StartNow(PlainBattle.Request(PracticeGround, 1, 2, 3, 4, 5));
        PlainBattle.EnterPractice();
    }

    protected override void ReadKeys()
    {
        if (Input.KeyDown(Key.Space)) StrikeNearest();
    }

    protected override IEnumerator Check()
    {
        List<ulong> first = [], second = [];
        yield return WalkRoute(first, withPause: false);
        yield return WalkRoute(second, withPause: true);
        Claim(first.Count == LastFrame && first.SequenceEqual(second),
            $"Both runs have the same hash in all {LastFrame} frames, at last {first[^1]:x16}");
    }

    IEnumerator WalkRoute(List<ulong> hashes, bool withPause)
    {
        var slidingFrames = 0;
        Battle.AfterFrame = frame =>
        {
            if (frame > LastFrame) return;
            hashes.Add(StateHash.Now());
            var hero = CPlayerMgr.GetMaster()!;
            if (hero.m_isBarrier && hero.m_movedirPos != Vector2d.zero) slidingFrames++;
            if (frame == 1) hero.SendMoveMessage(Vector2d.up);
            if (frame == PauseFrame && withPause) PlainBattle.Logic.PauseOrResume(true, isForce: true);
            if (frame is >= FirstStrikeFrame and < FirstStrikeFrame + Strikes) StrikeNearest();
        };
        Play();
        if (withPause)
        {
            yield return Wait.Until(() => hashes.Count >= PauseFrame);
            yield return Wait.RealSeconds(2);
            Claim(PlainBattle.Frame == PauseFrame, $"After two seconds of pause it is still frame {PauseFrame}");
            PlainBattle.Logic.PauseOrResume(false, isForce: true);
        }
        yield return Wait.Until(() => hashes.Count >= LastFrame);

        var end = CPlayerMgr.GetMaster()!.m_curPos;
        var dummies = CMonsterMgr.All().Count(monster => monster.IsCanKill());
        Claim(slidingFrames > 0, $"The hero slid along the cart for {slidingFrames} frames");
        Claim(Vector2d.Distance(end, RouteEnd) < FixedMath.Half, $"He stands at the wall, at {end}");
        Claim(dummies == 7, $"The dummy's body has left; {dummies} of 8 remain");
    }

    void StrikeNearest()
    {
        var hero = CPlayerMgr.GetMaster()!;
        var dummy = CMonsterMgr.All().Where(monster => monster.IsCanKill() && !monster.IsDie())
            .MinBy(monster => Vector2d.SqrDistance(monster.m_curPos, hero.m_curPos));
        if (dummy == null) return;
        dummy.OnDamage(Damage, hero);
        if (dummy.IsDie()) News.Tell($"Frame {PlainBattle.Frame}: {dummy.m_monsterCsv.strRemark} {dummy.GetId()} falls");
    }
}
