using System.Numerics;
using Client.Common;
using Engine.Animating;
using Engine.Objects;
using Engine.Tweens;

namespace ZorvGame;

/// <summary>
/// A scene that plays by itself: waves of monsters ride in on animated spawn roots, and a tower shoots each one that comes near. It is not
/// in the view registry; a script makes, updates and destroys it.
/// </summary>
sealed class CViewFGHook : CViewBase
{
    const string HitBone = "hit", BodyChild = "model";

    readonly List<CHookMonster> monster_list = [];
    readonly List<CHookBullet> bullet_list = [];

    Transform[] root_list = [];
    Transform tower = null!;
    int[] fly_id_arr = [], id_arr = [], bullet_eff_id_arr = [], hit_eff_id_arr = [], fly_hit_eff_id_arr = [], monster_die_eff_id_arr = [];
    Vector3 random_min, random_max;
    Action<Vector3>? on_hit_monster;
    float fire_distance_sqr, spawn_interval, spawn_elapsed;
    int spawn_index;
    bool start;

    /// <param name="monster_root">Each child is the root of a wave, with an animator. A monster sits below the first
    /// child of each of its children.</param>
    /// <param name="tower">Its children "part_1" to "part_4" are the muzzles.</param>
    /// <param name="random_min">With random_max, the range of a monster's offset (x, z) and of a flying one's height (y).</param>
    /// <param name="on_hit_monster">Gets the world position of each hit.</param>
    public void Init(
        Transform monster_root, Transform tower, int[] fly_id_arr, int[] id_arr, int[] bullet_eff_id_arr, int[] hit_eff_id_arr,
        int[] fly_hit_eff_id_arr,
        float fire_distance, Vector3 random_min, Vector3 random_max, int[] monster_die_eff_id_arr, Action<Vector3>? on_hit_monster)
    {
        root_list = [.. Enumerable.Range(0, monster_root.ChildCount).Select(monster_root.Child)];
        var clip = root_list.FirstOrDefault()?.SceneObject.GetBelow<Animator>()?.Controller?.Clips.FirstOrDefault()
            ?? throw new ArgumentException(
                $"The first child of '{monster_root.SceneObject.Path}' needs an animator with a clip, which times the waves");
        this.tower = tower;
        this.fly_id_arr = fly_id_arr;
        this.id_arr = id_arr;
        this.random_min = random_min;
        this.random_max = random_max;
        this.bullet_eff_id_arr = bullet_eff_id_arr;
        this.hit_eff_id_arr = hit_eff_id_arr;
        this.fly_hit_eff_id_arr = fly_hit_eff_id_arr;
        this.monster_die_eff_id_arr = monster_die_eff_id_arr;
        this.on_hit_monster = on_hit_monster;
        spawn_interval = clip.Length / 2;
        fire_distance_sqr = fire_distance * fire_distance;
        spawn_index = 0;
        spawn_elapsed = 0;
        start = true;
    }

    public override bool Update(float time, float deltaTime)
    {
        if (!start || m_Destory) return !m_Destory;
        for (var i = bullet_list.Count - 1; i >= 0; i--)
        {
            var bullet = bullet_list[i];
            bullet.remain_time -= deltaTime;
            if (bullet.remain_time > 0) continue;
            bullet_list.RemoveAt(i);
            Hit(bullet.target);
            if (m_Destory) return false;          // the script's callback has ended the scene
        }
        spawn_elapsed -= deltaTime;
        if (spawn_elapsed <= 0) SpawnWave();
        for (var i = monster_list.Count - 1; i >= 0; i--)
        {
            var monster = monster_list[i];
            if (!monster.fired) FireIfNear(monster);
            if (!monster.dead) continue;
            monster.remain_time -= deltaTime;
            if (monster.remain_time > 0) continue;
            Remove(monster);
            monster_list.RemoveAt(i);
        }
        return true;
    }

    public override void Destroy()
    {
        base.Destroy();
        m_Destory = true;
        monster_list.ForEach(Remove);
        monster_list.Clear();
        bullet_list.Clear();
    }

    void SpawnWave()
    {
        var root = root_list[spawn_index];
        root.SceneObject.GetBelow<Animator>()?.Enabled = true;
        for (var i = 0; i < root.ChildCount; i++) Spawn(root.Child(i).Child(0));
        spawn_elapsed = spawn_interval;
        spawn_index = (spawn_index + 1) % root_list.Length;
    }

    void Spawn(Transform anchor)
    {
        var random = Random.Shared;
        var place = Vector3.Lerp(random_min, random_max, new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()));
        var flies = random.NextSingle() > 0.5f;
        var isLeft = place.X - random_min.X <= (random_max.X - random_min.X) / 2;
        var monster = new CHookMonster
        {
            area_index = (flies, isLeft) switch
            {
                (true, true) => CHookMonster.FlyingLeft,
                (true, false) => CHookMonster.FlyingRight,
                (false, true) => CHookMonster.GroundLeft,
                (false, false) => CHookMonster.GroundRight,
            },
        };
        var info = new EntityBaseInfo
        {
            m_resID = FGLua.Pick(flies ? fly_id_arr : id_arr), m_vRotate = new Vector3(0, 180, 0), m_ilayer = (int)eEntityLayer.eEL_Dynamic,
            m_parent = anchor,
        };
        monster.hid = EntityMgr.Instance.CreateEntity(eEntityType.eBattleEntity, info, entity =>
        {
            if (m_Destory || !entity.IsInited())
            {
                Remove(monster);
                return;
            }
            entity.SetLocalPos(place with { Y = 0 });
            if (!flies) monster.Model!.PlayAnima(SMtCreatureAnima.ANIMA_RUN);
            else if (BodyOf(monster) is { } body) body.LocalPosition = body.LocalPosition with { Y = place.Y };
            monster_list.Add(monster);
        });
    }

    void FireIfNear(CHookMonster monster)
    {
        if (monster.Model is not { } model || !model.IsInited()
            || Vector3.DistanceSquared(model.GetPos(), tower.Position) >= fire_distance_sqr) return;
        monster.fired = true;
        var muzzle = (tower.Find("part_" + monster.area_index) ?? tower).Position;
        CEffectMgr.Instance.Create(FGLua.Pick(bullet_eff_id_arr), muzzle, Facing.AnglesAlong(HitPoint(model) - muzzle));
        bullet_list.Add(new CHookBullet(monster));
    }

    void Hit(CHookMonster monster)
    {
        monster.dead = true;
        monster.remain_time = spawn_interval;
        if (monster.Model is not { } model || !model.IsInited()) return;
        CEffectMgr.Instance.Create(FGLua.Pick(monster.Flies ? fly_hit_eff_id_arr : hit_eff_id_arr), model, HitBone);
        if (monster.Flies && BodyOf(monster) is { } body)
            body.TweenLocalPosition(body.LocalPosition with { Y = 0 }, 1).SetEase(Ease.InQuad);
        CEffectMgr.Instance.Create(FGLua.Pick(monster_die_eff_id_arr), model, HitBone);
        model.PlayAnima(SMtCreatureAnima.ANIMA_DIE);
        on_hit_monster.CallAll(HitPoint(model));
    }

    /// <summary>A flying monster is put on the ground first, so that its model leaves the pool like a new one.</summary>
    static void Remove(CHookMonster monster)
    {
        if (monster.Flies && BodyOf(monster) is { } body)
        {
            Tween.KillAllOf(body);
            body.LocalPosition = body.LocalPosition with { Y = 0 };
        }
        EntityMgr.Instance.RemoveEntity(monster.hid);
    }

    static Transform? BodyOf(CHookMonster monster) =>
        monster.Model is { } model && model.IsInited() ? model.m_transform!.Find(BodyChild) : null;

    static Vector3 HitPoint(BattleEntity model) => model.GetBone(HitBone)?.Position ?? model.GetPos();
}
