/*
 * Measures how long a behaviour tree of 500 guides takes to handle one offered action. The Lua
 * hooks are set before the tree is loaded, and the timed action sets the static action type and
 * runs the tree.
 */
using Benchmarks.Measuring;
using BTGuide;
using BTGuide.Trigger;
using Engine;
using Engine.Lua;
using Engine.Objects;
using Engine.Trees;

namespace Benchmarks.Game;

/// <summary>Offers an action to 500 guides, five of which listen to it and ask a script.</summary>
static class GuideBenchmark
{
    const int Guides = 500, Offered = 100;

    public static void Run()
    {
        Host.Start(new HostOptions());
        using (var lua = new LuaEnv())
        {
            GuideClasses.AddTo(lua);
            // The guides' conditions below have type 2, so the second hook answers false for them.
            lua.Run("""
                BTGuide.Trigger.TriggerGuide.OnCheck = function(id) return false end
                BTGuide.Trigger.TriggerCondition.OnCheck = function(condition) return condition.Type == 0 end
                """, "hooks");
            // Ids 100, 200 and so on up to 500 listen for action 100. The others listen for 200 +
            // id, which is at least 201 and so never the offered one.
            var guides = Enumerable.Range(1, Guides).Select(id =>
                $$"""{ "TriggerGuide": { "GuideId": {{id}}, "ActionTypes": [{{(id % 100 == 0 ? Offered : 200 + id)}}] }, "children": [{ "TriggerCondition": { "Condition": { "Type": 2 } } }] }""");
            var tree = new SceneObject("triggers").Add<BehaviourTree>();
            tree.Load($$"""{ "TriggerActionSelector": {}, "children": [{{string.Join(',', guides)}}] }""");
            FrameTime.Print($"an action offered to {Guides} guides, against a hundredth of a frame", FrameTime.Measure(() =>
            {
                TriggerActionSelector.ActionType = Offered;
                tree.Run();
            }), 1000.0 / 60 / 100);
        }
        Host.Stop();
    }
}
