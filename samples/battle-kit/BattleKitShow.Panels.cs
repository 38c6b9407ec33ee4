/*
 * Builds the right half of the show and tries it in a headless run. ShowPanels copies the layout,
 * hands its transform to the script "kit" and wires the buttons, then opens the boss bars and
 * posts three numbers once the coin's texture is there. The floating numbers and the guides are
 * the script's work, reached through AddNumber and ShowGuides. TryPanels expects those three
 * numbers to be still on screen, so it has to follow soon after ShowPanels. ShowPage also hides
 * _texts, which ShowTexts must have set before.
 */
using System.Collections;
using System.Numerics;
using Engine.Drawing;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;
using ZorvGame;

namespace Samples;

/// <summary>The right half: two boss bars, a sheet animation, floating numbers, and a button for the forced guides of kit.lua.</summary>
partial class BattleKitShow
{
    const int CoinSheet = 9201, Chief = 2006;

    Transform _numbers = null!;

    IEnumerator ShowPanels()
    {
        _numbers = BuiltIn.Load<SceneObject>("kit_numbers")!.Copy(GUIMgr.m_PanelRoot).Transform;
        _numbers.Name = "kit_numbers";
        // AddNumber and ShowGuides look their functions up by name, so the script has to run
        // before a button or the loop below calls them.
        RunScript("kit", ("Numbers", _numbers));
        foreach (var (button, action) in (ReadOnlySpan<(string, Action)>)[("hit", () => AddNumber(-20)), ("heal", () => AddNumber(15)),
            ("guides", ShowGuides)])
            UIEventListener.Get(UIItem.GetBtn(_numbers, button)!).onClick = _ => action();
        ShowBosses();

        var coin = _numbers.Require<RawImage>("sheet/coin");
        ResourceFactory.Instance.LoadResource(CoinSheet, sheet =>
        {
            coin.Texture = sheet!.GetAsset<Texture>();
            coin.Alpha = 1;
        });
        UIItem.SetUIMatAnimation(coin.Transform, CoinSheet, true);
        // LoadResource hands the sheet to a callback, so the texture may come some frames later.
        yield return Wait.Until(() => coin.Texture != null);
        // The two hits come in one go and merge into -35, while the healing stays apart as +15.
        // TryPanels checks for this pair.
        foreach (var amount in (int[])[-20, -15, 15]) AddNumber(amount);
    }

    /// <summary>The first boss is casting, and the second has fallen.</summary>
    static void ShowBosses()
    {
        var tips = (RotateTipModule)LayoutMgr.Instance.OpenPanel(LogicModuleIndex.eLM_PanelRotateTip)!;
        var area = (RectTransform)tips.m_uiObj!.Transform;
        area.AnchorMin = new Vector2(0.5f, 0);
        area.AnchoredPosition = new Vector2(-52, 0);
        tips.SetIsDoubleBoss(true);
        foreach (var id in (int[])[1, 2]) tips.OnBossCreate(BattleTables.Monster(Chief)!, id);
        tips.ShowBossHP();
        // The first argument is the share of health that is left, the second the id given to
        // OnBossCreate above: boss 1 keeps 62 %, and boss 2 has nothing.
        tips.RefreshBossHP(0.62f, 1);
        tips.RefreshBossHP(0, 2);
        tips.ShowUIWarning(1, true);
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.BossShowCast, new Hashtable { ["time"] = 60f, ["id"] = 1 });
    }

    void AddNumber(int amount) => Script<LuaFunction>("AddNumber").Call(amount);

    void ShowGuides()
    {
        ShowPage(false);
        // The script gets a callback, and the page stays hidden until the script calls it after
        // the last guide.
        Script<LuaFunction>(nameof(ShowGuides)).Call(new Action(() => ShowPage(true)));
    }

    /// <summary>The guides need the whole screen, and a light ground to dim.</summary>
    void ShowPage(bool show)
    {
        RotateTipModule.Current!.m_uiObj!.Active = show;
        _numbers.SceneObject.Active = show;
        _texts.SceneObject.Active = show;
        News.SceneObject.SetActiveNew(show);
        Camera.Main!.Background = show ? s_night : s_grass;
    }

    IEnumerator TryPanels()
    {
        var stack = _numbers.Find("stack/numbers")!;
        Check(Shown() is ["-35", "+15"], "two hits merged, and the healing stayed apart");
        // Just over the second within which hits merge, so the next -20 has to become a third
        // number instead of turning -35 into -55.
        yield return Wait.Seconds(1.1);
        yield return Click(_numbers.Find("hit")!);
        Check(Shown() is ["-35", "+15", "-20"], "a hit after more than a second is a number of its own");
        yield return Wait.Seconds(5);
        Check(Shown() is [], "the numbers went");
        Check(_numbers.Require<RawImage>("sheet/coin").Material?.Get("_ColCount").Vector.X == 8, "the sheet plays eight frames");

        yield return Click(_numbers.Find("guides")!);
        var panel = BattleControlModule.Current!.m_ui!;
        foreach (var guide in (string[])["ForceGuideAutoFight/handRoot", "ForceGuideAccelerate/handRoot", "ForceGuideWithTip"])
        {
            var button = panel.Require<Transform>($"panel/dynamic/{guide}/ClickBtn");
            Check(button.SceneObject.ActiveInHierarchy && panel.Require<Image>("panel/dynamic/GuideMask").IsOn,
                $"{guide} shows over the mask");
            // The click on one guide has to bring up the next, since nothing else here opens it.
            yield return Click(button);
        }
        Check(_numbers.SceneObject.Active && !panel.IsShow(), "the last guide led back");

        // Reads the stack afresh at each call, in the order of its children. Texts that are
        // switched off don't count, so an empty list means that no number shows.
        string[] Shown()
        {
            var texts = Enumerable.Range(0, stack.ChildCount).Select(i => stack.Child(i).Get<Text>()!);
            return [.. texts.Where(text => text.IsOn).Select(text => text.Content)];
        }
    }
}
