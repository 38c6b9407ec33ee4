using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Skills;

public sealed class ReviewTests : SkillTest
{
    const int Mark = 900;

    /// <summary>The striker reaches the enemy who stands near.</summary>
    [Theory]
    [InlineData("", 34, 0, Strike)]
    [InlineData("reach", 100, 0, Strike)]
    [InlineData("skills", 34, 1000, Strike)]
    [InlineData("circles", 34, 0, Mark)]
    public void A_battle_teaches_what_the_player_has_neglected_most(string lesson, float enemyY, int energy, int skillId)
    {
        AddRows(("CsvSkillCfg", $"Id,Radius,DelayTime\n{Mark},3,1600"));
        Begin(11);
        var enemy = Spawn(Biter, 64, enemyY);
        enemy.m_AiMonster!.IsPause = false;
        for (var i = 0; i < 50; i++)
        {
            Hero.SetPropNum(CreatureProp.CREATURE_PROPID_ENERGY, energy);
            Steps();
        }
        Hero.OnDamage(1000, enemy, skillId: skillId);
        Assert.Equal((lesson, 0), (BattleReview.Lesson, BattleReview.Fallen));
    }
}
