using Engine.Animating;
using Xunit;
using ZorvGame;

namespace Fight.Tests.Cards;

public sealed class BattleContentTests : LoggedInTest
{
    /// <summary>A battle shows only some of the effects, and the packer doesn't check animation tracks or states.</summary>
    [Fact]
    public void Every_effect_loads_and_its_animators_can_play_again_from_the_pool()
    {
        LogIn();
        var effects = ResInfosResource.GetResInfoDict().Values.Where(info => info.iType == ResType.EffectResource)
            .Select(info => EntityMgr.Instance.CreateEntity(eEntityType.eEffectEntity, new EntityBaseInfo { m_resID = info.nResID }, null))
            .Select(handle => EntityMgr.Instance.GetEnity(handle)!).ToList();
        PlayUntil(() => effects.TrueForAll(effect => effect.IsInited()));
        Frames(3);

        List<Animator> animators = [];
        Assert.NotEmpty(effects);
        Assert.All(effects, effect =>
        {
            effect.m_object!.GetAllBelow(animators, activeOnly: false);
            Assert.All(animators, animator => Assert.Equal("paowuxian", animator.Controller!.Layers[0].States[0].Name));
        });
    }

    [Fact]
    public void Each_battle_has_a_seed_of_its_own()
    {
        LogIn();
        List<int> seeds = [];
        foreach (var start in (string[])["battle.start({ stage = 1 })", "battle.start({ stage = 1 })", "expedition.start()"])
        {
            Lua($"local battle, expedition = require 'battle', require 'expedition'; {start}");
            PlayUntil(() => GameServerManager.Instance is { m_isRunning: true, Context.isBeignControl: true });
            seeds.Add(GameServerManager.Instance.Context.param.randSeed);
            Lua("ZVUtil.BroadcastMsgToCsharp('RIZIridAved:action_give_up', '')");
            PlayUntil(() => Lua("return require('battle').is_running()") is false);
        }
        Assert.Equal([1, 2, 3], seeds);
    }
}
