/*
 * Shows the victory, defeat and card battle results through Lua in one running game, and checks a
 * picture of each. The walk along Road.Start comes first and draws nothing. The order counts,
 * since defeat reuses the battle result module that victory has already opened.
 */
using Client.Script;
using Engine.Animating;
using Engine.Drawing;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class ResultSceneTests() : Drawn(800, 450)
{
    [Fact]
    public void Victory_defeat_and_a_card_battles_result_look_as_kept()
    {
        StartSampleServer();
        Graphics.SkipsDrawing = true;
        try
        {
            Walk(Road.Start());
        }
        finally
        {
            // The switch is static, so a walk that fails would otherwise leave later tests without
            // drawing.
            Graphics.SkipsDrawing = false;
        }

        Lua("require('city').hide() require('shared.windows').hide_all() require('battle.result').show({ gold = 150 })");
        PlayUntil(() => Sight.Part("BattleResult") != null);
        Frames(3, 0.2);
        Sight.Part("BattleResult")!.SceneObject.GetBelow<Animator>()!.Restart();          // the rays turn
        // A step of zero draws the restarted rays without turning them further.
        Frame(0);
        Check("victory");

        Lua("local result = require 'battle.result' result.show(nil) result.open()");
        Frame();
        Check("defeat");

        // Each side gets five heroes with consecutive ids: side(1, 2400) makes 1 to 5 and side(31,
        // 1100) makes 31 to 35. Only the first hero's harm differs between the sides.
        Lua("""
            local function side(first, harm)
                local heroes = {}
                for place, dealt in ipairs({ harm, 300, 0, 900, 700 }) do heroes[place] = { id = first + place - 1, harm = dealt } end
                return heroes
            end
            require('battle.result').close = nil            -- there is no battle to leave
            require('cards.result').show({ result_type = 1, statistics = { left = side(1, 2400), right = side(31, 1100) } }, { gold = 100 })
            """);
        PlayUntil(() => Sight.Part("CardResult") != null);
        Frames(5, 0.3);
        Check("card-result");
    }

    static void Lua(string chunk) => LuaManager.GameLua!.Run(chunk, "test");
}
