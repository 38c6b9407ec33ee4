using System.Numerics;
using ZorvGame;

namespace Samples;

/// <summary>Plays one battle of a stage, frame by frame, and counts its hits and those that can be seen on each screen.</summary>
sealed class StageTrial
{
    /// <summary>Four minutes; whoever takes longer has not won.</summary>
    const int FrameLimit = 3750;

    /// <summary>The height of a figure's middle, in world units.</summary>
    const float Chest = 0.9f;

    readonly Dictionary<CCreature, int> _health = [];
    readonly PlainBattle _battle;
    readonly FreePicture[] _pictures;
    readonly PlayStyle _style;
    readonly StagePlayer? _player;

    public StageTrial(PlainBattle battle, FreePicture[] pictures, StagePlan stage, PlayStyle style, int seed)
    {
        _battle = battle;
        _pictures = pictures;
        _style = style;
        Seen = new int[pictures.Length];
        battle.SetAutomatic(style == PlayStyle.Automatic);
        PlainBattle.StartNow(stage.Request(seed));
        _player = style switch
        {
            PlayStyle.Idle => new StagePlayer(battle.Panels),
            PlayStyle.Simple => new SimplePlayer(battle.Panels),
            PlayStyle.Person => new Person(battle.Panels, seed),
            _ => null,
        };
        _player?.Begin(CMapMgr.Get()!);
    }

    public int Hits { get; private set; }

    /// <summary>The hits that were seen, by picture.</summary>
    public int[] Seen { get; }

    public bool IsOver => CMapMgr.Get() is not { IsLevelOver: false } || PlainBattle.Frame >= FrameLimit;

    public bool IsWon => CMapMgr.Get() is { IsLevelOver: true, IsWinGame: true };

    public void Step()
    {
        _player?.Step();
        PlainBattle.Logic.FixedUpdate();
        if (_battle.Panels.IsFighting) CountHits();
    }

    void CountHits()
    {
        if (CPlayerMgr.GetMaster() is not { } leader) return;
        CameraMgr.Instance.SetViewPos(leader.Map.ToWorldPos(leader.m_curPos));
        CameraMgr.Instance.LateUpdate(0, 0);
        var hasBoss = CMonsterMgr.GetBoss()?.IsDie() == false;
        foreach (var hero in CPlayerMgr.All()) CountHit(hero, hasBoss);
        foreach (var monster in CMonsterMgr.All()) CountHit(monster, hasBoss);
    }

    void CountHit(CCreature creature, bool hasBoss)
    {
        var before = _health.GetValueOrDefault(creature, creature.GetMaxHP());
        var now = creature.GetHP();
        _health[creature] = now;
        if (now >= before) return;
        Hits++;
        var place = creature.Map.ToWorldPos(creature.m_curPos) + new Vector3(0, Chest, 0);
        for (var i = 0; i < _pictures.Length; i++)
            if (_pictures[i].Shows(place, _style == PlayStyle.Automatic, hasBoss)) Seen[i]++;
    }
}
