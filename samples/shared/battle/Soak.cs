/*
 * Steps whole battles in a plain loop, without waiting for real time: Run goes through the seeds,
 * Play starts a battle, advances its logic and tears it down, and CheckFrame inspects it after
 * each step. One Random made from the seed feeds both the setup and the inputs, so the number and
 * order of draws belong to the battle, and an added draw changes what a seed plays. Logged errors
 * and the end of a battle arrive through listeners, which only note them in fields for CheckFrame
 * and Play to judge.
 */
using Engine;
using ZorvGame;

namespace Samples;

/// <summary>
/// Plays random battles on the test tables. A seed chooses team, level, mode and the player's inputs. The rules that hold in every
/// battle are checked after each frame; a broken one throws, with its seed and frame.
/// </summary>
sealed class Soak(PlainBattle battle)
{
    const int FrameLimit = 1500, FramesAfterEnd = 40, RepeatEvery = 10;
    /// <summary>
    /// Teams are drawn from the ids 11 to 18.
    /// </summary>
    const int FirstHero = 11, HeroCount = 8, ExpeditionMap = 33, Strength = 301;

    /// <summary>The milliseconds allowed to a skill object that has no time of its own.</summary>
    const int LongestLife = 20_000;

    /// <summary>
    /// Map 31 is listed twice, so it gets two of six draws and each other map one.
    /// </summary>
    static readonly int[] s_maps = [31, 31, 32, ExpeditionMap, 101, BattleIds.CardMap];

    /// <summary>The two event types that do nothing but log an error.</summary>
    static readonly string[] s_expectedErrors = ["触发了测试事件", "已经被删除"];

    readonly HashSet<CCreature> _dead = [];

    /// <summary>The health of each hero who has won, as it was a frame ago.</summary>
    readonly Dictionary<CPlayer, int> _winners = [];
    /// <summary>
    /// The seed is a field so that Run can still name it when a battle throws.
    /// </summary>
    int _seed, _endings;
    string? _error;

    public SoakCoverage Coverage { get; } = new();

    /// <summary>
    /// Counts battles played, not seeds: a repeated seed counts twice, and a battle stopped at the
    /// frame limit counts neither here nor in Lost.
    /// </summary>
    public int Won { get; private set; }

    public int Lost { get; private set; }

    public void Run(int seeds)
    {
        CMapMgr.Destroy();
        Log.Written += Hear;
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.GameOver, OnGameOver);
        try
        {
            for (_seed = 1; _seed <= seeds; _seed++)
            {
                // Every tenth seed is played twice from a fresh Random. The first run returns one
                // hash per frame, and the second must match it in values and length; other seeds
                // return an empty list.
                var hashes = Play(isHashed: _seed % RepeatEvery == 0);
                if (hashes.Count > 0) Require(hashes.SequenceEqual(Play(isHashed: true)), "the repeated battle differs");
            }
        }
        catch (Exception failure)
        {
            throw new InvalidOperationException($"Seed {_seed}, frame {PlainBattle.Frame}: {failure.Message}", failure);
        }
        finally
        {
            // The log and the event manager are shared, so both listeners must go even when a
            // battle fails.
            Log.Written -= Hear;
            FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.GameOver, OnGameOver);
        }
    }

    static void Require(bool holds, string otherwise, CObject? about = null)
    {
        if (!holds) throw new InvalidOperationException(about == null ? otherwise : $"{about.GetType().Name} {about.GetId()} {otherwise}");
    }

    static int[] DrawTeam(Random random)
    {
        int[] heroes = [.. Enumerable.Range(FirstHero, HeroCount)];
        random.Shuffle(heroes);
        // The upper bound of Next is exclusive, hence the + 1: a team has from one to MAX_ONE_SIDE
        // heroes, all different because they are cut from a shuffled list.
        return heroes[..random.Next(1, PVPConst.MAX_ONE_SIDE + 1)];
    }

    static string CardTeam(Random random) => string.Join(',', DrawTeam(random).Select(
        (id, seat) => $$"""{"id":{{id}},"level":1,"skill_lv":[1,1,1,1,1,1],"battle_index":{{seat + 1}},"camp":{{random.Next(4)}}}"""));

    static void Start(Random random)
    {
        var mapId = s_maps[random.Next(s_maps.Length)];
        if (mapId == BattleIds.CardMap)
        {
            // Seed, attackers and defenders are drawn in this order; swapping the lines would give
            // each seed another battle.
            var seed = random.Next();
            var attackers = CardTeam(random);
            var defenders = CardTeam(random);
            PlainBattle.StartCardsNow($$"""{"seed":{{seed}},"atk_hero_list":[{{attackers}}],"def_hero_list":[{{defenders}}]}""");
            ((CPVPMap)CMapMgr.Get()!).Protocol.StaticLogName = "soak";
            return;
        }
        var request = PlainBattle.Request(mapId, DrawTeam(random));
        foreach (var hero in request.m_HeroPara!)
        {
            hero.HeroType = random.Next(1, 4);
            // Replaces the levels from PlainBattle.Hero, which leave the last three skills at 0.
            hero.SkillLv = [1, 1, 1, 1, 1, 1];
        }
        request.seed = random.Next();
        request.IsExpedition = mapId == ExpeditionMap;
        request.MonsterId = Strength;
        request.BattleLv = random.Next(8, 25);
        PlainBattle.StartNow(request);
    }

    List<ulong> Play(bool isHashed)
    {
        List<ulong> hashes = [];
        var random = new Random(_seed);
        // Taken before the battle starts, so that whatever it adds must be gone again after the
        // teardown.
        var listeners = FG_EventSystemMgr.Instance.ListenerCount;
        _endings = 0;
        _dead.Clear();
        _winners.Clear();
        battle.SetAutomatic(random.Next(4) > 0);
        Start(random);
        var map = CMapMgr.Get()!;
        Coverage.Watch(map);
        map.SkillCast += (caster, skill) => Require(!_dead.Contains(caster), "casts though it is dead", caster);
        // An unfinished battle stops after 1500 steps, but one that is over still gets its 40
        // frames. If step 1490 ends it, that step counts as the first and the loop runs on through
        // step 1529.
        for (int step = 0, left = FramesAfterEnd; left > 0 && (step < FrameLimit || map.IsLevelOver); step++)
        {
            GiveInput(random);
            PlainBattle.Logic.FixedUpdate();
            CheckFrame(map);
            Coverage.Look();
            if (isHashed) hashes.Add(StateHash.Now());
            if (map.IsLevelOver) left--;
        }
        Require(_endings == (map.IsLevelOver ? 1 : 0), $"the battle has ended {_endings} times");

        // Coverage has its own event listener, which must be gone before the listeners are counted
        // below.
        Coverage.Unwatch();
        CMapMgr.Destroy();
        ExpeditionMgr.Reset();
        Require(CPlayerMgr.All().Count + CMonsterMgr.All().Count + CSkillObjectMgr.All().Count + CMapAreaObjMgr.GetAreaObjDic().Count == 0,
            "a registry is not empty");
        Require(FG_EventSystemMgr.Instance.ListenerCount == listeners, "a listener was left behind");
        Require(BattlePools.InUse == 0, $"{BattlePools.InUse} pooled objects have not come back");
        return hashes;
    }

    void GiveInput(Random random)
    {
        // A pause made by the battle is lifted before the next step.
        if (PlainBattle.Logic.IsPause()) PlainBattle.Logic.PauseOrResume(false, isForce: false);
        if (CPlayerMgr.GetMaster() is not { } master || master.IsDie()) return;
        var isAutomatic = battle.Panels.isAutoPlay;
        // Eight values lead to an input: 8 in 30 frames under manual control, but only 8 in 400
        // under automatic play, where the AI does the rest.
        switch (random.Next(isAutomatic ? 400 : 30))
        {
            case 0: battle.SetAutomatic(!isAutomatic); break;
            case 1: CMonsterMgr.SetSelectMonster(random.Next(12)); break;
            case 2: master.SendMoveMessage(Vector2d.FromHeading(random.Next(360))); break;
            case 3: master.SendStopMoveMessage(); break;
            case 4: master.SendRotationMessage(Vector2d.FromHeading(random.Next(360)), isDirect: true); break;
            case 5 or 6 or 7: master.m_AiMaster!.OnSkillEvent(random.Next(4)); break;
        }
    }

    void CheckFrame(CMap map)
    {
        if (_error != null) Require(false, $"an error was logged: {_error}");
        for (var kind = EThingType.THINGCLASS_ACTOR; kind < EThingType.THINGCLASS_MAX; kind++)
        {
            foreach (var obj in map.GetObjList(kind).Values)
            {
                // The map and the registry must hold the very same object under an id, not just
                // two with equal ids.
                Require(CThingMgr.GetThing(kind, obj.GetId()) == obj, "is not in its registry", obj);
                if (obj is CCreature creature) CheckCreature(creature);
                if (obj is not CSkillObjectBase timed) continue;
                // Two frames are taken off as slack: an object that began 12 frames ago is judged
                // as 10 frames old.
                var age = (timed.m_curFrameIndex - timed.m_beginFrameIndex - 2) * EGameFSP.clientFrameMsTime;
                Require(age <= (timed.Times.Live > 0 ? timed.Times.Live : LongestLife), "outlives its time", obj);
            }
        }
    }

    void CheckCreature(CCreature creature)
    {
        Require(creature.GetHP() >= 0, "has negative health", creature);
        // A maximum of 0 means that no upper bound is checked.
        Require(creature.GetEnergy() >= 0 && (creature.GetEnergy() <= creature.GetEnergyMax() || creature.GetEnergyMax() == 0),
            "has energy out of bounds", creature);
        // The stored zone must match the one worked out from the position, so a move that forgets
        // to update it shows up here.
        Require(creature.GetZoneId() == CMap.CalcZoneId(creature.m_curPos), "is in the wrong zone", creature);
        Require(creature.GetZoneId() > 0, "stands where no attack finds it", creature);
        // Death is final within a battle: once a creature is in the set, it must be dead in each
        // later frame.
        if (creature.IsDie()) _dead.Add(creature);
        else Require(!_dead.Contains(creature), "has risen from the dead", creature);
        if (creature is not CPlayer hero || !hero.Map.HasWon(hero.getCampId())) return;
        // In the first frame after the win there is no entry, so the default of 0 lets any health
        // pass. Healing raises the mark for the next frame.
        Require(hero.GetHP() >= _winners.GetValueOrDefault(hero), "is hurt after the win", hero);
        _winners[hero] = hero.GetHP();
    }

    void OnGameOver(object? won)
    {
        _endings++;
        // Only a boxed true is a win; null or anything else counts as lost.
        if (won is true) Won++;
        else Lost++;
    }

    void Hear(LogLine line)
    {
        // Keeps the first unexpected error only. CheckFrame throws it, so the failure comes from
        // the battle loop and not from inside the logging call.
        if (line.IsFailure && !s_expectedErrors.Any(line.Text.Contains)) _error ??= line.Text;
    }
}
