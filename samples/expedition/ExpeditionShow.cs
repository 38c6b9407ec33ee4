using System.Collections;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Texts;
using ZorvGame;

namespace Samples;

/// <summary>Starts the expedition against the raiders' camp. A headless run plays it on automatic, to its reward.</summary>
sealed class ExpeditionShow : PlaceShow
{
    const int Pace = 6;

    static UIPanelBattleControl? Controls => BattleControlModule.Current?.m_ui;

    protected override IEnumerator Play()
    {
        Lua("require('expedition').start(function(outcome) sample_outcome = outcome end)");
        if (!IsHeadless) yield break;
        yield return Until(() => Controls?.IsShow() == true, "the team walked in");
        List<Text> texts = [];
        Controls!.SceneObject.GetAllBelow(texts);
        Check(texts.Exists(text => text.Content == "The raiders' camp"), "the stage's caption shows");
        Check(CMonsterMgr.All().Any(monster => monster.IsCanKill())
            && CMonsterMgr.All().All(monster => monster.IsBarrier() || monster.m_mtBase!.GetEnt(0) != null),
            "the camp's guards stand on the field");

        yield return Click(Controls.Require<Transform>("panel/dynamic/AutoFightBtn"));
        Clock.Scale = Pace;
        yield return Until(() => Part("BattleResult", "frame/won") is { SceneObject.Active: true }, "the stage was won");
        yield return Wait.Seconds(0.5 * Pace);
        yield return Click("BattleResult", "frame/won/btn_claim");
        yield return Until(() => Lua("return sample_outcome") is "won" && Shown("TopBar", "gold/label") == "450",
            "the reward came, and the town is back");
        Sample.End();
    }
}
