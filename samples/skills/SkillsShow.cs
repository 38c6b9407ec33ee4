using System.Collections;
using Engine.Inputs;
using ZorvGame;

namespace Samples;

/// <summary>
/// The sample game's skills on the practice ground. It casts one after the other until a key takes over. Without a window it checks
/// each cast against the table in Trial, and that nothing of it is left afterwards.
/// </summary>
sealed class SkillsShow : BattleShow
{
    // In logic frames: when a trial casts, when the tour moves on, and when even the longest impact has ended.
    const int CastFrame = 4, TourFrames = 56, SettledFrame = 120;

    static readonly int[] s_monsters =
        [.. Trial.All.Select(static trial => trial.Caster).Where(static id => id > SkillStage.HeroCount).Distinct()];
    static readonly Key[] s_keys = [Key.Space, Key.Q, Key.E, Key.W, Key.A, Key.S, Key.D];

    SkillStage _stage = null!;
    bool _isTouring = true;
    int _trial, _monster = -1, _monsterSkill;

    protected override void Play()
    {
        Battle.AfterFrame = frame =>
        {
            SkillStage.KeepStill();
            if (_isTouring && frame == CastFrame) Use(Trial.All[_trial].Skill, _stage[Trial.All[_trial].Aim]);
        };
        Stage(Trial.All[0].Caster);
    }

    protected override void ReadKeys()
    {
        if (_isTouring && PlainBattle.Frame >= TourFrames)
        {
            _trial = (_trial + 1) % Trial.All.Length;
            Stage(Trial.All[_trial].Caster);
        }
        if (s_keys.Any(Input.KeyDown)) _isTouring = false;
        for (var heroId = 1; heroId <= SkillStage.HeroCount; heroId++)
            if (Input.KeyDown(Key.Digit0 + (byte)heroId)) Choose(heroId);
        if (Input.KeyDown(Key.Digit6))
        {
            _monster = (_monster + 1) % s_monsters.Length;
            Choose(s_monsters[_monster]);
        }

        if (Input.KeyDown(Key.Space)) UseSlot(SkillSlot.Attack);
        if (Input.KeyDown(Key.Q)) UseSlot(SkillSlot.Ultimate);
        if (Input.KeyDown(Key.E)) UseSlot(SkillSlot.Passive);
        Plot.KeepInView(_stage.Caster.m_curPos.ToVector2());
    }

    protected override IEnumerator Check()
    {
        foreach (var trial in Trial.All)
        {
            Check(trial);
            yield return null;
        }
        var owned = CPlayerMgr.All().SelectMany(static hero => hero.mSkills).Select(static skill => skill.mSkillId)
            .Concat(s_monsters.SelectMany(static id => BattleTables.Monster(id)!.lSkill));
        Claim(owned.All(id => Trial.All.Any(trial => trial.Skill == id)), "Every skill of the heroes and monsters was cast");
    }

    static string NameOf(int skillId) => Trial.All.First(trial => trial.Skill == skillId).Name;

    void Check(Trial trial)
    {
        Stage(trial.Caster);
        _stage.Caster.SetPropNum(CreatureProp.CREATURE_PROPID_BULLETNUM, 1);
        var watched = _stage.Members.ToDictionary(static member => member.Name, static member => new Changes(member.Creature));
        var monsters = CMonsterMgr.All().Count;
        while (PlainBattle.Frame < SettledFrame)
        {
            if (PlainBattle.Frame == CastFrame) _stage.Use(trial.Skill, _stage[trial.Aim]);
            PlainBattle.Logic.FixedUpdate();
            SkillStage.KeepStill();
            foreach (var changes in watched.Values) changes.Look();
        }

        List<string> seen = [.. watched.Where(static pair => $"{pair.Value}" != "").Select(static pair => $"{pair.Key} {pair.Value}")];
        if (CMonsterMgr.All().Count - monsters is > 0 and var summoned) seen.Add($"{summoned} summoned");
        var outcome = string.Join(", ", seen);
        var hits = watched[trial.Aim].Hits;
        var title = $"{_stage.CasterName}, {NameOf(trial.Skill)}";
        Claim(outcome == trial.Expected && hits == (trial.Hits ?? hits),
            $"{title}: {outcome}{(hits > 1 ? $"; {trial.Aim} {hits} times" : "")}");
        if (CSkillObjectMgr.All().Count > 0) Claim(false, $"{title} leaves no skill object");
        if (!watched.Values.All(static changes => changes.IsTakenBack)) Claim(false, $"{title} takes its changes back");
    }

    void Stage(int casterId)
    {
        Battle.Views.StaticData ??= PlainBattle.Grid("practice");
        _stage = new SkillStage(casterId);
        Plot.Centre = _stage["near"].m_curPos.ToVector2();
    }

    void Choose(int casterId)
    {
        _isTouring = false;
        _monsterSkill = 0;
        Stage(casterId);
        News.Tell($"{_stage.CasterName} takes the field");
    }

    /// <summary>
    /// A hero picks his own target, and the archer reloads when her quiver is empty. A monster goes for the nearest hero.
    /// </summary>
    void UseSlot(int slot)
    {
        if (_stage.Caster is CMasterPlayer hero)
        {
            var skillId = hero.GetSkillIdByIndex(slot == SkillSlot.Attack && hero.GetBulletNum() < 1 ? SkillSlot.Reload : slot);
            Use(skillId, hero.GetTarget(skillId, BattleTables.Skill(skillId)!.MaxRange));
            return;
        }
        var row = ((CMonster)_stage.Caster).m_monsterCsv;
        var monsterSkill = slot switch
        {
            SkillSlot.Attack => row.lSkill[0],
            SkillSlot.Ultimate => row.lSkill.Count > 1 ? row.lSkill[1 + _monsterSkill++ % (row.lSkill.Count - 1)] : 0,
            _ => Math.Max(row.RageSkillId, row.DieSkill),
        };
        if (monsterSkill > 0) Use(monsterSkill, _stage.Caster.Map.ScanEnemy(_stage.Caster, FixedMath.Create(100)));
        else News.Tell($"{_stage.CasterName} has no such skill");
    }

    void Use(int skillId, CCreature? foe)
    {
        var isReady = _stage.Caster.SkillIsSkillCooldowned(skillId);
        News.Tell($"{_stage.CasterName}: {NameOf(skillId)}{(isReady ? "" : " is cooling down")}");
        if (isReady) _stage.Use(skillId, foe);
    }
}
