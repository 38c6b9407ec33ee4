using Engine.Objects;
using Xunit;

namespace Client.Tests.UI.Facade;

/// <summary>Motions as scripts compose them, which depends on the binding choosing the right overloads.</summary>
public sealed class ScriptedMotionTests : UITest
{
    [Theory]
    [InlineData("Z", "Z.CallFunc.create(0.6, say)", "", "nil")]
    [InlineData("Z", "Z.CallFunc.create('word', say)", "word", "word")]
    [InlineData("Z", "Z.CallFunc.create(0.6, 7, say)", "", "7")]
    [InlineData("Z", "Z.Spawn.Create(Z.CallFunc.create(0.6, 'late', say), Z.CallFunc.create(0.1, 'soon', say))", "soon", "soon late")]
    [InlineData("Z", "Z.CallFunc.create(0 / 0, 'no time', say)", "no time", "no time")]
    [InlineData("C", "C.Callback(0.6, say)", "", "nil")]
    [InlineData("C", "C.Callback(say, 'word')", "word", "word")]
    [InlineData("C", "C.Sequence(C.Callback(say, 'first'), C.Callback(0.6, say, 'second'))", "first", "first second")]
    [InlineData("C", "C.Progress(0.75, 2, 8, function(value) heard = { value > 2 and value < 8 and 'between' or value } end)",
        "between", "8.0")]
    public void A_motion_has_said_this_half_way_and_at_its_end(string family, string motion, string halfWay, string atEnd)
    {
        _ = new SceneObject("item", Root);
        Start();
        Run($$"""
            Z, C, heard, item = ZVTweenExtend, cctween, {}, ZVUIManager.root:Find("item").SceneObject
            function say(word) heard[#heard + 1] = tostring(word) end
            {{family}}.Tween.Run(item, {{motion}})
            """);
        Frames(25);
        Assert.Equal(halfWay, Eval("table.concat(heard, ' ')"));
        Frames(35);
        Assert.Equal((atEnd, "false"), (Eval("table.concat(heard, ' ')"), Eval(family + ".Tween.IsRunning(item)")));
    }
}
