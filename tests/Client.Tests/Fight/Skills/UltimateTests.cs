using Xunit;
using ZorvGame;
using static ZorvGame.CreatureProp;

namespace Client.Tests.Fight.Skills;

public sealed class UltimateTests : SkillTest
{
    const int Volley = 1802;

    [Theory]
    [InlineData("ready", 0, 0, 1, 1)]
    [InlineData("ready, double press", 0, 0, 2, 1)]
    [InlineData("ready, costs no energy", 0, 0, 1, 1)]
    [InlineData("stunned for a second", 16, 0, 1, 1)]
    [InlineData("stunned for a second, taken back", 16, 0, 2, 0)]
    [InlineData("stunned for a second, in which the battle ends", 16, 0, 1, 0)]
    [InlineData("stunned for three seconds", 47, 0, 1, 0)]
    [InlineData("alone for a second", 0, 16, 1, 1)]
    [InlineData("alone for three seconds", 0, 47, 1, 0)]
    public void A_pressed_ultimate_waits_two_seconds_at_most_and_is_cast_once(string hero, int stunned, int alone, int presses, int casts)
    {
        Begin(18);
        BattleTables.Skill(Volley)!.isCostEnergy = !hero.Contains("costs no energy");
        Hero.SetPropNum(CREATURE_PROPID_ENERGY, Hero.GetEnergyMax());
        Hero.SetState(DState.State_Faint, stunned > 0);
        if (alone == 0) Place(64, 40, Dummy);
        Steps();
        List<int> cast = [];
        Map.SkillCast += (_, row) => cast.Add(row.Id);
        for (var press = 0; press < presses; press++) Hero.PressUltimate();
        for (var frame = 1; frame <= 100; frame++)
        {
            if (frame == 8 && hero.Contains("battle ends")) GameShotMgr.Instance.JumpToEnd();
            if (frame == stunned) Hero.SetState(DState.State_Faint, false);
            if (frame == alone) Place(64, 40, Dummy);
            Steps();
        }
        Assert.Equal(Enumerable.Repeat(Volley, casts), cast);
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
