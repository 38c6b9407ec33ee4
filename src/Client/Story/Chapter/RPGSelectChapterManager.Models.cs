/*
 * Loads, places, animates and removes the hero, the monster and the highlight effect on the
 * chapter map. Loading a hero or monster first removes the previous one, which drops its goal and
 * raises its request number, so a script must load before it places. Placing a model and walking
 * the hero record a goal even while the model is still on its way, and the arriving model is put
 * there. Each load callback records its template in _loaded, then keeps the model only if its
 * request number is still current.
 */
using System.Numerics;
using Client.Resources.Pools;
using Client.UI.Facade;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweens;

namespace Client.Story.Chapter;

// The hero, the monster and the highlight effect. Any of them may arrive late, after a download.
sealed partial class RPGSelectChapterManager
{
    const string ANIM_VICTORY_STATE_NAME = "Win", effName = "Eff_UI_guanqiaguangzhu";
    const int StandInCardType = 10021;
    const float MonsterRestSeconds = 5, SinkDepth = 5;

    Transform? m_hero_trans, m_monster_trans;
    /// <summary>
    /// The hero last asked for, set before his model arrives; "" when there is none.
    /// </summary>
    string m_old_hero_card_type = "";
    int m_old_monster_card_type;
    double m_last_monster_time;

    /// <summary>Where the scripts last sent the monster.</summary>
    Vector3? _monsterGoal;

    /// <summary>Where the scripts last sent the hero, and the way he faces there. A hero who arrives late is put there.</summary>
    (Vector3 Place, Vector3 Heading)? _heroGoal;

    /// <summary>These number the load requests, so that a model that arrives can tell whether it is still wanted.</summary>
    int _heroRequest, _monsterRequest, _effectRequest;

    void LoadHero(string name)
    {
        // Asking for the same hero again destroys the model but keeps the template, which is
        // needed again at once. RemoveHero clears the name and raises the number, so both must be
        // set or read after it.
        RemoveHero(release: name != m_old_hero_card_type);
        m_old_hero_card_type = name;
        if (name == "") return;
        var request = _heroRequest;
        ResMgr.LoadLordNpc(name, (_, model) =>
        {
            // Recorded even if the model comes too late, because Release skips names that aren't
            // recorded.
            _loaded.Add(name);
            if (request == _heroRequest) TakeHero(model!);
            else ZVUINew.DestroySelf(model);
        }, null, _heroRoot.SceneObject);
    }

    void TakeHero(Transform model)
    {
        m_hero_trans = model;
        model.Name = "hero";
        // The goal keeps a heading while PlaceHero wants a point to look at, hence the sum.
        if (_heroGoal is var (place, heading)) PlaceHero(place, place + heading, animate: false);
    }

    void LoadMonster(int cardType, int stage)
    {
        RemoveMonster(release: cardType != m_old_monster_card_type);
        m_old_monster_card_type = cardType;
        if (cardType < 1) return;
        var request = _monsterRequest;
        ResMgr.LoadDragon(Dragon(cardType, stage), TakeOwn, null, _monsterRoot.SceneObject);
        if (m_monster_trans != null) return;
        ResMgr.LoadDragon(Dragon(StandInCardType), TakeStandIn, null, _monsterRoot.SceneObject);

        void TakeOwn(object? param, Transform? model) => TakeMonster(model!, cardType, request == _monsterRequest);

        void TakeStandIn(object? param, Transform? model) =>
            TakeMonster(model!, StandInCardType, request == _monsterRequest && m_monster_trans == null);
    }

    /// <summary>A monster that comes after its stand-in takes that one's place.</summary>
    void TakeMonster(Transform model, int cardType, bool isWanted)
    {
        _loaded.Add(Dragon(cardType));
        if (!isWanted)
        {
            ZVUINew.DestroySelf(model);
            return;
        }
        ZVUINew.DestroySelf(m_monster_trans);
        m_monster_trans = model;
        model.Name = "monster";
        if (_monsterGoal is { } goal) model.Position = goal;
        if (cardType != StandInCardType) ReleaseMonster(StandInCardType);
    }

    void ReleaseMonster(int cardType) => Release(Dragon(cardType), static name => ResMgr.UnLoadDragon(name));

    static string Dragon(int cardType, int stage = 1) => $"dragon_{cardType}_{stage}";

    void RemoveHero(bool release)
    {
        ZVUI.DestroyAllChilds(_heroRoot.SceneObject);
        // Comes before the reset below, which clears the name that is released here.
        if (release) Release(m_old_hero_card_type, static name => ResMgr.UnLoadLordNpc(name));
        m_hero_trans = null;
        m_old_hero_card_type = "";
        _heroGoal = null;
        _heroRequest++;
    }

    void RemoveMonster(bool release)
    {
        ZVUI.DestroyAllChilds(_monsterRoot.SceneObject);
        if (release) ReleaseMonster(m_old_monster_card_type);
        if (m_old_monster_card_type != StandInCardType) ReleaseMonster(StandInCardType);
        m_monster_trans = null;
        m_old_monster_card_type = 0;
        _monsterGoal = null;
        _monsterRequest++;
    }

    void RemoveModels()
    {
        RemoveHero(release: true);
        RemoveMonster(release: true);
        ZVUI.DestroyAllChilds(_effectRoot.SceneObject);
        Release(effName, ResMgr.UnLoadEffect);
        _effectRequest++;
    }

    void ShowEffect(bool show)
    {
        _effectRoot.SceneObject.Active = show;
        if (!show || _effectRoot.ChildCount > 0) return;
        var request = _effectRequest;
        ResMgr.LoadEffect(effName, (_, effect) =>
        {
            _loaded.Add(effName);
            // The count includes the effect that has just arrived. Two quick requests can start
            // two loads: the first finds 1 and stays, the second finds 2 and is destroyed.
            if (request == _effectRequest && _effectRoot.ChildCount == 1) effect!.Name = "eff";
            else ZVUINew.DestroySelf(effect);
        }, null, _effectRoot.SceneObject);
    }

    // ---- actions and movement

    static void Trigger(Transform? model, string action)
    {
        // Unlike a goal, an action isn't remembered: sent before the model arrives, it is lost.
        if (action != "" && model != null) ZVUI.SetAnimatorTrigger(action, model);
    }

    void SetMonsterAction(string action)
    {
        if (action != "") m_last_monster_time = Clock.Time;
        Trigger(m_monster_trans, action);
    }

    void PlaceHero(Vector3 target, Vector3 next, bool animate)
    {
        _heroGoal = (target, next - target);
        if (m_hero_trans == null) return;
        Tween.KillAllOf(m_hero_trans);              // he may be walking
        m_hero_trans.Position = animate ? target with { Y = ROLE_UP_POS } : target;
        // The point to look at is raised with him, so that he drops in level instead of staring
        // down at the next node.
        m_hero_trans.LookAt(animate ? next with { Y = ROLE_UP_POS } : next);
        if (animate) Move(m_hero_trans, target, TIME_DOWN);
    }

    void WalkHero(Vector3 target)
    {
        // For a hero still loading, the heading comes from the previous goal: from (0, 0.2, 0) to
        // (3, 0.2, 0) it is (3, 0, 0), so he arrives at the target as if he had walked there.
        _heroGoal = (target, target - (_heroGoal?.Place ?? _heroRoot.Position));
        if (m_hero_trans == null) return;
        var way = target - m_hero_trans.Position;
        // Without a distance there is no direction to turn to, so he keeps his rotation.
        if (way != Vector3.Zero)
        {
            var heading = Maths.ToEuler(Maths.LookRotation(way, Vector3.UnitY));
            m_rotation_tweener = m_hero_trans.TweenRotation(heading, TIME_ROTATION).SetEase(Ease.Linear);
        }
        Move(m_hero_trans, target, TIME_MOVE);
    }

    void PlaceMonster(Vector3 target, bool animate)
    {
        _monsterGoal = target;
        if (m_monster_trans == null) return;
        Tween.KillAllOf(m_monster_trans);           // it may be sinking
        if (animate) MoveIn(m_monster_trans, target, ROLE_UP_POS, TIME_DOWN);
        else m_monster_trans.Position = target;
    }

    /// <summary>
    /// Only lowers the monster, from a height of 0.2 to -4.8 for example. The model and its
    /// template stay until RemoveMonster.
    /// </summary>
    void SinkMonster()
    {
        if (m_monster_trans == null) return;
        _monsterGoal = m_monster_trans.Position - SinkDepth * Vector3.UnitY;
        Move(m_monster_trans, _monsterGoal.Value, TIME_SINK);
    }
}
