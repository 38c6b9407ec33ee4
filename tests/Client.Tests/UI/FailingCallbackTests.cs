using Client.Script;
using Client.UI.Widgets.Lists;
using Client.UI.Widgets.Lists.Animations;
using Engine.Animating;
using Engine.Inputs;
using Engine.UI.Meshes;
using Xunit;

namespace Client.Tests.UI;

/// <summary>
/// Each case gives the client a script function that always fails. What was due after it must still
/// happen, and the log must tell the error.
/// </summary>
public sealed class FailingCallbackTests : UITest
{
    const string Helpers = """
        function fail() error("on purpose") end
        function pass() passed = true end
        function add(class) return box.SceneObject:Add(class) end
        """;

    [Theory]
    [InlineData("local e = add('ZVUIEvent'); e.onClick, e.onUp = fail, fail; ZVUIEvent.SetClickCallback(pass); window:Add('ViewBaseLua')")]
    [InlineData("local e = add('OnClickHandle'); e:SetClickPreAction(fail); OnClickHandle.SetClickCallback(pass); "
        + "window:Add('ViewBaseLua'); e:OnClick()")]
    [InlineData("local e = add('OnUIEventHandle'); e.onClick = fail; e:OpenEventThrough(); below:Add('OnUIEventHandle').onClick = pass")]
    [InlineData("add('ZVUIProgressBar').FillRect = below.Transform; ZVUINew.SetProgressBarCallback(fail, box); "
        + "ZVUINew.SetProgressBarClickCallback(fail, box); ZVUINew.SetOnAllChange(pass)")]
    [InlineData("local v = window:Add('ViewBaseLua'); v.UpdateCallback = fail; v:SetTouchSelfCallback(pass)")]
    [InlineData("add('ZVUIEvent'); local t = add('ZVUITabGroup'); t:AddOnClickTabListener(fail); t:AddOnClickTabListener(pass)")]
    [InlineData("local t = add('ZVTweenLabel'); t.onFinished:Add(fail); t.onFinished:Add(pass); t.Enabled = false; t.Enabled = true")]
    [InlineData("add('InputField').Submitted = fail; ZVUINew.SetInputSubmitCallback(pass, box)")]
    [InlineData("add('InputField'); ZVUINew.SetInputChangeCallback(fail, box); ZVUINew.InputActive(box, 'text'); pass()")]
    [InlineData("ZVUINew.TweenTo(0, 1, 0.05, 1):OnComplete(fail):OnComplete(pass)")]
    [InlineData("ZVUINew.TweenTo(0, 1, 0.05, 1, fail, pass)")]
    [InlineData("ZVUINew.TweenTo(0, 1, 0.05, 1, nil, pass):OnUpdate(fail)")]
    [InlineData("PostProcessingManager.StartGrabKawasePic({}, 1, fail); PostProcessingManager.StartGrabKawasePic({}, 2, pass); "
        + "PostProcessingManager.FinishGrabKawasePic()")]
    [InlineData("local h = add('HUDTextRpgBattle'); h:Add(nil, 'text', Color.White, 0, 0, fail, true, nil, 0); passed = h.isVisible")]
    [InlineData("CrashReportAgentManager.ReportExceptionCallback = fail; passed = CrashReportAgentManager.GetLuaException('text') ~= nil")]
    [InlineData("""ZVUtil.GetMsgParamsByString('[{"event":"a"},{"event":"b"}]', function(name) if name == 'a' then fail() else pass() end end)""")]
    [InlineData("local s = add('SkeletonAnimation'); s.Animations = { clip }; s.Player:SetAnimation('spin', false); "
        + "s.Player.Completed = fail; s.Player:Advance(1); pass()")]
    [InlineData("local a = ZVUIListViewAnimDefault(); a:Begin(remove, rows, fail); a:StopAllAnim(); pass()")]
    public void What_follows_a_failing_callback_still_happens(string script)
    {
        Expect("on purpose");
        Allow("on purpose");
        Start();
        var window = Window("Shop").SceneObject;
        var below = Box("below", window.Transform);
        var box = Box("box", window.Transform);
        below.SceneObject.Add<Image>();
        box.SceneObject.Add<Image>();
        var globals = LuaManager.GameLua!.Globals;
        globals.Set("window", window);
        globals.Set("below", below.SceneObject);
        globals.Set("box", box);
        globals.Set("clip", new AnimationClip { Name = "spin", Length = 1 });
        globals.Set("rows", new List<ZVUIListViewItem> { new("row", true, null, null, null) { trans = box } });
        globals.Set("remove", ZVUIListViewAnimType.Remove);
        Run(Helpers);
        Run(script);
        Frame();
        Tap(10, 0);
        Input.Post(InputEvent.Keys(InputKind.KeyDown, Key.Enter));
        Frames(3);
        Assert.Equal("true", Eval("passed"));
    }
}
