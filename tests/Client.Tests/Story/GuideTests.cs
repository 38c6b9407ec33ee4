using BTGuide;
using BTGuide.Plot;
using Client.Script;
using Client.Tests.Script;
using Engine.Objects;
using Engine.Trees;
using Xunit;

namespace Client.Tests.Story;

/// <summary>Trees with their hooks in Lua, which note each call.</summary>
public sealed class GuideTests : Scripted
{
    const string Hooks = """
        calls = {}
        local function note(text) table.insert(calls, text) end
        local T, P = BTGuide.Trigger, BTGuide.Plot
        T.TriggerGuide.OnCheck = function(id) note("done?" .. id) return id == 1 end
        T.TriggerGuide.OnStartGuide = function(id) note("start" .. id) end
        T.TriggerConditionInScene.OnCheck = function(scene) note("scene" .. scene) return scene == 3 end
        T.TriggerConditionViewShow.OnCheck = function(view) return view == "open" end
        T.TriggerCondition.OnCheck = function(condition) return condition.ID == "yes" end
        P.PlotCondition.OnCheck = T.TriggerCondition.OnCheck
        P.Plot.SetEvent(function(id)
            local plot = tree:FindTask(id)
            note("+" .. plot.Name)
            if plot.Name == "stop" then tree:Stop() end
            if plot.Name == "throw" then error("the plot broke") end
            if plot.Name ~= "wait" then plot:FinishPlot(plot.Name ~= "fail") end
        end, function(id) note("-" .. tree:FindTask(id).Name) end)
        BehaviorExtend.AddBehaviorEnd(tree, function(ended) note("=" .. ended.Status) end)
        function offer(action) T.TriggerActionSelector.ActionType = action; tree:Run() end
        """;

    readonly LuaManager _scripts;
    readonly BehaviourTree _tree;

    public GuideTests()
    {
        _scripts = Start();
        _tree = new SceneObject("tree").Add<BehaviourTree>();
        _scripts.Enabled = false;
        LuaManager.GameLua!.Globals.Set("tree", _tree);
        Run(Hooks);
    }

    static string Calls => Eval("table.concat(calls, ' ')")!;

    bool Load(string root, string children) => _tree.Load($"{{ '{root}': {{}}, 'children': [{children}] }}".Replace('\'', '"'));

    [Theory]
    [InlineData("{ 'TriggerGuide': { 'GuideId': 1 } }, { 'TriggerGuide': { 'GuideId': 2 } }, { 'TriggerGuide': { 'GuideId': 3 } }",
        "done?1 done?2 start2 =2 done?2 start2 =2")]
    [InlineData("{ 'TriggerGuide': { 'GuideId': 1, 'CanReTrigger': true } }", "start1 =2 start1 =2")]
    [InlineData("{ 'TriggerGuide': { 'GuideId': 2, 'ActionTypes': [100] } }, { 'Success': {}, 'disabled': true }", "=1 =1")]
    [InlineData("{ 'TriggerGuide': { 'GuideId': 1, 'CanReTrigger': true }, 'children': "
        + "[{ 'TriggerConditionInScene': { 'TriggerScenes': [2, 3, 12] } },"
        + "{ 'TriggerConditionViewShow': { 'ViewName': 'shut', 'IsShowing': false } }, { 'Failure': {}, 'disabled': true }] }",
        "scene2 scene3 start1 =2 scene2 scene3 start1 =2")]
    [InlineData("{ 'TriggerGuide': { 'GuideId': 2 }, 'children': "
        + "[{ 'TriggerConditionInScene': { 'TriggerScenes': [] } }, { 'TriggerCondition': {} }] }",
        "done?2 =1 done?2 =1")]
    public void Two_actions_offered_in_one_frame_are_both_heard(string guides, string calls)
    {
        Load("TriggerActionSelector", guides);
        Run("offer(0) offer(0) tree:Run()");
        Assert.Equal(calls + " =1", Calls);
    }

    [Theory]
    [InlineData("{ 'name': 'a', 'PlotClick': {} }, { 'name': 'fail', 'PlotDialog': {} }, { 'name': 'b', 'Plot': {} }",
        "+a -a +fail -fail =1")]
    [InlineData("{ 'PlotCondition': { 'Condition': { 'ID': 'yes' } }, 'children': "
        + "[{ 'name': 'a', 'Plot': {} }, { 'name': 'b', 'Plot': {} }] }",
        "+a -a =2")]
    [InlineData("{ 'PlotCondition': {}, 'children': [{ 'name': 'a', 'Plot': {} }, { 'name': 'fail', 'Plot': {} }] }", "+fail -fail =1")]
    [InlineData("{ 'PlotCondition': {}, 'children': [{ 'name': 'a', 'Plot': {} }] }, { 'name': 'b', 'Plot': {} }", "+b -b =2")]
    [InlineData("{ 'Sequence': {}, 'children': [{ 'name': 'stop', 'Plot': {} }, { 'name': 'a', 'Plot': {} }] }, "
        + "{ 'name': 'b', 'Plot': {} }",
        "+stop -stop =0")]
    [InlineData("{ 'name': 'a', 'Plot': {} }, { 'Failure': {} }, { 'name': 'b', 'Plot': {} }", "+a -a =1")]
    [InlineData("{ 'name': 'throw', 'Plot': {} }, { 'name': 'a', 'Plot': {} }", "+throw -throw =1")]
    public void Plots_play_alike_in_each_run(string plots, string calls)
    {
        Allow("the plot broke");
        Load("GuideOpera", plots);
        Run("tree:Run() tree:Run()");
        Assert.Equal($"{calls} {calls}", Calls);
    }

    [Fact]
    public void A_plot_runs_without_allocating_until_it_is_finished_and_a_reload_stops_it_silently()
    {
        Load("GuideOpera",
            "{ 'name': 'wait', 'PlotClick': { 'Focus': { 'ViewName': 'a', 'NodeName': 'b' } } }, "
                + "{ 'name': 'wait', 'Plot': {} }, { 'Plot': {}, 'disabled': true }");
        _tree.Run();
        Assert.Equal(0, LeastAllocation(() => Frame()));
        Assert.Equal("2 true false",
            Eval(
                "string.format('%d %s %s', BehaviorExtend.GetGuidePlots(tree).Count, "
                    + "tree:FindTask(1).Focus.EnableCanClick, tree:FindTask(1).Focus.EnableFuncName)"));
        Run("tree:FindTask(1):FinishPlot(true)");
        Frame();
        Assert.Equal(("+wait -wait +wait", TreeStatus.Running), (Calls, ((Plot)_tree.FindTask(2)!).ExecutionStatus));

        LuaManager.GameLua!.Dispose();
        GuideHooks.UnInit();
        Assert.False(_tree.IsRunning);

        // The default hook calls every guide done, and the old script's end handler is not called.
        Expect("func has been disposed");
        Load("TriggerActionSelector", "{ 'TriggerGuide': { 'GuideId': 2 } }");
        BTGuide.Trigger.TriggerActionSelector.ActionType = 0;
        _tree.Run();
        Assert.Empty(BehaviorExtend.GetTriggerGuides(_tree));
    }

    [Theory]
    [InlineData("{ 'name': 'x', 'Dance': {} }", "given to tree': task 1 'x': there is no class 'Dance'")]
    [InlineData("{ 'Plot': {} }, { 'PlotClick': { 'Focus': { 'Colour': 1 } } }", "task 2: PlotClick.Focus: has no 'Colour'")]
    [InlineData("{ 'Plot': {}, 'children': [{ 'Plot': {} }] }", "task 1: a Plot takes at most 0 children")]
    public void A_faulty_tree_is_an_error_and_never_runs(string children, string error)
    {
        Expect(error);
        Assert.False(Load("Sequence", children));
        _tree.Run();
        Assert.Equal("", Calls);
    }

    [Fact]
    public void Without_hooks_every_condition_holds_and_a_started_guide_is_an_error()
    {
        GuideHooks.UnInit();
        Load("TriggerActionSelector",
            "{ 'TriggerGuide': { 'GuideId': 4, 'CanReTrigger': true }, 'children': [{ 'TriggerCondition': { 'Condition': { 'Type': 2, "
                + "'ID': 'a', 'Num': '1', 'Reverse': true } } }] }");
        Expect("default start: 4");
        Run("offer(0)");
        Assert.Equal("[!]窗口打开[a;1]", Assert.Single(BehaviorExtend.GetGuideTriggerConditions(_tree)).ToString());
    }

    [Fact]
    public void A_failing_listener_keeps_the_end_of_a_tree_from_no_other()
    {
        Expect("on purpose");
        Load("GuideOpera", "{ 'name': 'a', 'Plot': {} }");
        Run("""
            BehaviorExtend.AddBehaviorEnd(tree, function() error("on purpose") end)
            BehaviorExtend.AddBehaviorEnd(tree, function() heard = true end)
            tree:Run()
            """);
        Assert.Equal("true", Eval("heard"));
    }

    [Fact]
    public void A_listener_cannot_restart_a_tree_that_is_being_replaced()
    {
        Load("GuideOpera", "{ 'name': 'wait', 'Plot': {} }");
        Run(
            "BehaviorExtend.AddBehaviorEnd(tree, "
                + "function(ended) if ended.Status == TreeStatus.Inactive then ended:Run() end end) tree:Run()");
        Load("TriggerActionSelector", "{ 'TriggerGuide': { 'GuideId': 2 } }");
        Run("offer(0)");
        Assert.Equal("+wait -wait =0 done?2 start2 =2", Calls);
    }
}
