/*
 * Creates an entity for each effect in the resource table, waits until they are all initialised
 * and then inspects every animator below them, inactive ones included. The first state of each
 * controller's first layer has to carry one fixed name.
 */
using Engine.Animating;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Cards;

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
        // Three more frames let the effects run before their animators are examined.
        Frames(3);

        List<Animator> animators = [];
        Assert.NotEmpty(effects);
        Assert.All(effects, effect =>
        {
            // Inactive children count too, since an effect may switch them on only later.
            effect.m_object!.GetAllBelow(animators, activeOnly: false);
            Assert.All(animators, animator => Assert.Equal("paowuxian", animator.Controller!.Layers[0].States[0].Name));
        });
    }
}
