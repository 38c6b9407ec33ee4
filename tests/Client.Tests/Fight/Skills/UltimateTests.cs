using Xunit;
using ZorvGame;
using static ZorvGame.CreatureProp;

namespace Client.Tests.Fight.Skills;

public sealed class UltimateTests : SkillTest
{
    const int Volley = 1802;

    /// <summary>The middle columns are numbers of frames, of which 16 take a second.</summary>
    [Theory]
    [InlineData(1, 0, 0, 100, true, 1)]
    [InlineData(2, 0, 0, 100, true, 1)]
    [InlineData(1, 0, 0, 100, false, 1)]
    [InlineData(1, 16, 0, 100, true, 1)]
    [InlineData(2, 16, 0, 100, true, 0)]
    [InlineData(1, 16, 0, 8, true, 0)]
    [InlineData(1, 47, 0, 100, true, 0)]
    [InlineData(1, 0, 16, 100, true, 1)]
    [InlineData(1, 0, 47, 100, true, 0)]
    public void A_pressed_ultimate_waits_two_seconds_at_most_and_is_cast_once(
        int presses, int stunned, int alone, int fighting, bool costsEnergy, int casts)
    {
        Begin(18);
        BattleTables.Skill(Volley)!.isCostEnergy = costsEnergy;
        Hero.SetPropNum(CREATURE_PROPID_ENERGY, Hero.GetEnergyMax());
        Hero.SetState(DState.State_Faint, stunned > 0);
        if (alone == 0) Place(64, 40, Dummy);
        Steps();
        List<int> cast = [];
        Map.SkillCast += (_, row) => cast.Add(row.Id);
        for (var press = 0; press < presses; press++) Hero.PressUltimate();
        for (var frame = 1; frame <= 100; frame++)
        {
            if (frame == fighting) GameShotMgr.Instance.JumpToEnd();
            if (frame == stunned) Hero.SetState(DState.State_Faint, false);
            if (frame == alone) Place(64, 40, Dummy);
            Steps();
        }
        Assert.Equal(Enumerable.Repeat(Volley, casts), cast);
    }

    [Fact]
    public void Whoever_is_stunned_just_before_the_cast_keeps_the_charge_for_it()
    {
        Begin(18);
        Place(64, 40, Dummy);
        Hero.SetPropNum(CREATURE_PROPID_ENERGY, Hero.GetEnergyMax());
        Steps();
        var casts = 0;
        Map.SkillCast += (_, _) => casts++;
        Hero.PressUltimate();
        Hero.SetState(DState.State_Faint, true);
        Steps();
        Assert.Equal((0, Hero.GetEnergyMax()), (casts, Hero.GetEnergy()));
        Hero.SetState(DState.State_Faint, false);
        Steps(2);
        Assert.Equal((1, 0), (casts, Hero.GetEnergy()));
    }

    [Theory]
    [InlineData(31, false)]
    [InlineData(10, true)]
    public void A_companion_keeps_his_ultimate_for_a_living_enemy_in_its_range(int distance, bool isDead)
    {
        Begin(1, 18);
        var companion = CPlayerMgr.Get(18)!;
        var foe = Place(20, 20 + distance, Dummy);
        companion.Ai!.SetCurEnemy(foe);
        if (isDead) foe.KillSelf();
        companion.SetPropNum(CREATURE_PROPID_ENERGY, companion.GetEnergyMax());
        companion.PressUltimate();
        Steps(3);
        Assert.Equal(companion.GetEnergyMax(), companion.GetEnergy());

        companion.Ai.SetCurEnemy(Place(20, 30, Dummy));
        Steps(3);
        Assert.Equal(0, companion.GetEnergy());
    }

    [Fact]
    public void Recorded_frames_also_repeat_that_a_press_was_taken_back()
    {
        Assert.Equal(1, Play(null));
        Assert.Equal(1, Play(Logic.GetReplayFrames()));

        static int Play(Dictionary<int, FSPFrame>? replay)
        {
            Begin(18);
            Place(64, 40, Dummy);
            Hero.SetPropNum(CREATURE_PROPID_ENERGY, Hero.GetEnergyMax());
            Steps();
            if (replay != null) Logic.SetReplayFrames(replay);
            var casts = 0;
            Map.SkillCast += (_, _) => casts++;
            if (replay == null) Hero.PlayerUseSkillByIndex(SkillSlot.Attack);
            if (replay == null) Hero.PressUltimate();           // has to wait for the attack
            Steps();
            if (replay == null) Hero.PressUltimate();
            Steps(40);
            return casts;
        }
    }
}
