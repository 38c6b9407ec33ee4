using System.Numerics;
using Client.Presentation.Sounds;
using Client.Resources.Pools;
using Engine;
using Engine.Objects;
using Xunit;
using ZorvGame;
using static ZorvGame.eEntityType;

namespace Fight.Tests.Views;

public sealed class EntityTests : ViewTest
{
    const int Music = 400201, Swing = 400202, Fall = 400211;

    public EntityTests() => Start();

    static int Create(eEntityType kind, int resId, Action<NewEntity>? ready = null) =>
        Entities.CreateEntity(kind, new EntityBaseInfo { m_resID = resId }, ready);

    [Fact]
    public void Each_reference_is_given_back_once_whichever_way_an_entity_goes()
    {
        var early = Create(eBattleEntity, Raider, _ => Assert.Fail("A removed entity called back"));
        var resource = Entities.GetEnity(early)!.GetResource()!;
        Entities.RemoveEntity(early);
        BattleEntity[] seven = [.. Enumerable.Range(0, 7).Select(_ => Load<BattleEntity>(eBattleEntity, Raider))];
        Assert.Equal(7, resource.m_ref);

        foreach (var entity in seven) Entities.RemoveEntity(entity.m_hid);
        Assert.Equal((6, false), (resource.m_ref, seven[6].IsInited()));

        // The oldest comes back under a new handle, calls back only in the next frame, and only for its own kind.
        var calls = 0;
        var revived = Create(eBattleEntity, Raider, _ => calls++);
        Assert.Equal((seven[0], 0, true), (Entities.GetEnity(revived), calls, seven[0].IsValid));
        var showcase = Load<BoneEntity>(eBoneEntity, Raider);
        Assert.Equal((typeof(BoneEntity), 1, 7), (showcase.GetType(), calls, resource.m_ref));

        Frames(101, 0.2);
        Assert.Equal(2, resource.m_ref);
        Entities.RemoveEntity(revived, bCache: false);
        Entities.RemoveEntity(revived, bCache: false);
        Assert.Equal(1, resource.m_ref);
    }

    [Fact]
    public void The_main_game_places_a_model_of_the_fight_game_and_gives_it_back()
    {
        var parent = new SceneObject("stage") { Layer = 9 };
        Transform? placed = null;
        ResMgr.LoadFightGameAsset(Raider, (_, copy) => placed = copy, null, parent);
        PlayUntil(() => placed != null);
        Assert.Equal((parent.Transform, 9, Vector3.One), (placed!.Parent, placed.Child(0).SceneObject.Layer, placed.LocalScale));

        var resource = ResourceFactory.Instance.LoadResource(Raider, null)!;
        ResMgr.UnloadFightGameResource(Raider);
        ResMgr.UnloadFightGameResource(Raider);          // one too many
        Assert.Equal(1, resource.m_ref);
    }

    [Fact]
    public void An_action_ends_by_playing_out_by_leaving_its_state_or_by_starting_again()
    {
        var hero = Load<BattleEntity>(eBattleEntity, Archer);
        List<string> ends = [];
        void Act(string name) => Assert.True(hero.PlayAnimatorTrigger(name, [name], 0, true, false,
            action => ends.Add($"{action.paraName} {action.completeType}")));
        foreach (var (name, seconds) in new[] { ("attack", 0.2), ("attack", 0.2), ("hit", 2) })
        {
            Act(name);
            Play(seconds);
        }
        Assert.Equal(["attack 1", "attack 2", "hit 3"], ends);

        hero.PlayAnima(SMtCreatureAnima.ANIMA_DIE, BattleEntity.Tracked);
        Assert.False(hero.PlayAnimatorTrigger("attack", ["attack"], 0, true, false, null));
    }

    [Theory]
    [InlineData(eShaderType.eAlphaToHide, 0.5f, 0.5f, 0)]
    [InlineData(eShaderType.eAlphaToHalf, 0.75f, 0.5f, 0.5f)]
    internal void A_fade_runs_on_the_see_through_shader_and_calls_back_once(eShaderType look, float atAQuarter,
        float atHalf, float atTheEnd)
    {
        var figure = Load<BattleEntity>(eBattleEntity, Raider);
        var material = figure.m_listRenderer[0].Material;
        var shader = material.Shader;
        var ends = 0;
        figure.SetShader(eShaderType.eRim, Color.White, 0.1f, showEnd: () => Assert.Fail("A replaced look called back"));
        figure.SetShader(look, Color.White, 0.5f, showEnd: () => ends++);
        foreach (var (alpha, frames) in new[] { (atAQuarter, 1), (atHalf, 1), (atTheEnd, 4) })
        {
            Frames(frames, 0.125);
            Assert.Equal(alpha, material.Get("_TintColor").Color.A, 0.001);
        }
        Assert.Equal((1, ShaderMgr.Instance.GetShader(eShaderRes.eAlphaDiffuse)), (ends, material.Shader));
        figure.RemoveShader();
        Assert.Same(shader, material.Shader);
    }

    [Fact]
    public void Effects_keep_their_places_and_end_with_their_time_and_their_sounds()
    {
        var figure = LoadCreature(Raider).GetEnt()!;
        int[] handles =
        [
            Effects.Create(Burn, figure, "hit"), Effects.CreateByCreaturePos(Burn, figure, CEffect.FollowFeet),
            Effects.CreateByCreaturePos(Burn, figure, CEffect.FollowHead), Effects.Create(Burn, figure, "no such bone"),
        ];
        var spark = Effects.GetEffect(Effects.Create(Spark, Vector3.One, Vector3.Zero))!;
        PlayUntil(() => spark.m_ent.IsInited());
        figure.SetPos(new Vector3(9, 0, 9));
        Play(0.4);
        Vector3[] places = [figure.GetBone("hit")!.Position, new(9, 0, 9), new(9, 2, 9), new(3, 0, 4)];
        Assert.All(handles.Zip(places), pair => Assert.True(Near(Entities.GetEnity(pair.First)!.GetPos(), pair.Second), $"{pair}"));
        Assert.Equal((5, 1), (Effects.Count, SoundMgr.Instance.Count));
        Play(0.1);
        Assert.Equal((4, 0), (Effects.Count, SoundMgr.Instance.Count));
    }

    [Fact]
    public void Voices_go_when_they_end_music_fades_and_the_switches_silence()
    {
        var sounds = SoundMgr.Instance;
        var music = Sound(Music);
        var swing = Sound(Swing);
        var fall = Sound(Fall);
        PlayUntil(() => music.IsInited() && swing.IsInited() && fall.m_hid == 0 && !swing.IsPlaying());
        Assert.Equal((2, true, 0.6f), (sounds.Count, music.IsPlaying(), music.GetVolumn()));

        sounds.Remove(music.m_hid);
        Play(1);
        Assert.Equal(0.3, music.GetVolumn(), 0.01);
        Play(1.1);
        Assert.Equal((0, false), (music.m_hid, music.IsPlaying()));

        sounds.Remove(swing.m_hid);
        SoundManager.s_sound_switch = false;
        Assert.Equal((music, swing), (Sound(Music), Sound(Swing)));
        Assert.Equal((true, 0.6f, false), (music.IsPlaying(), music.GetVolumn(), swing.IsPlaying()));

        SoundEntity Sound(int id) => (SoundEntity)Entities.GetEnity(sounds.PlaySound(id))!;
    }

    [Fact]
    public void What_is_unknown_costs_at_most_one_line()
    {
        var figure = Load<BattleEntity>(eBattleEntity, Raider);
        List<string> lines = [];
        void Note(LogLine line) => lines.Add(line.Text);
        string[] expected = ["找不到特效999", "音效表无此音乐：999", "无法获取资源:9", "层没有动画名flip", "error eType：eSpriteEntity"];
        foreach (var error in expected.Where(static line => !line.StartsWith('音'))) Expect(error);
        Log.Written += Note;
        int[] handles = [Effects.Create(999, figure, "hit"), Effects.CreateByCreaturePos(999, figure, 1), SoundMgr.Instance.PlaySound(999)];
        Entities.RemoveEntity(Create(eNone, 9));
        figure.PlayAnima(999);
        figure.PlayAnimatorTrigger("flip", ["flip"], 0, true, false, null);
        Assert.Equal(0, Create(eSpriteEntity, Raider));
        Log.Written -= Note;

        Assert.Equal([0, 0, 0], handles);
        Assert.Equal(expected.Length, lines.Count);
        Assert.All(expected.Zip(lines), pair => Assert.Contains(pair.First, pair.Second));
    }
}
