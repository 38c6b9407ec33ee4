using Client.Script;
using Engine.Animating;
using Engine.Drawing;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class ResultSceneTests() : Drawn(800, 450)
{
    [Fact]
    public void Victory_and_defeat_look_as_kept()
    {
        StartSampleServer();
        Graphics.SkipsDrawing = true;
        try
        {
            Walk(Road.Start());
        }
        finally
        {
            Graphics.SkipsDrawing = false;
        }

        Lua("require('city').hide() require('shared.windows').hide_all() require('battle.result').show({ gold = 150 })");
        PlayUntil(() => Sight.Part("BattleResult") != null);
        Frames(3, 0.2);
        Sight.Part("BattleResult")!.SceneObject.GetBelow<Animator>()!.Restart();          // the rays turn
        Frame(0);
        Check("victory");

        Lua("local result = require 'battle.result' result.show(nil) result.open()");
        Frame();
        Check("defeat");
    }

    static void Lua(string chunk) => LuaManager.GameLua!.Run(chunk, "test");
}
