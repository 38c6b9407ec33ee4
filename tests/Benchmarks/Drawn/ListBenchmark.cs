/*
 * Measures the frame time of a scrolling list whose rows are filled by Lua. Measure builds the
 * list with a row to copy, passes it to Script through globals, and returns an action that sets
 * the speed, advances the clock and runs a frame. Afterwards it reads the script's counter Bound
 * to check that rows were really filled.
 */
using System.Numerics;
using Benchmarks.Measuring;
using Client.Script;
using Client.UI.Framework;
using Client.UI.Widgets.Lists;
using Client.UI.Widgets.Lists.Scrolling;
using Engine;
using Engine.Frames;
using Engine.Lua;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Benchmarks.Drawn;

/// <summary>Frames in which a list is flung up and down, with a script that fills its rows.</summary>
static class ListBenchmark
{
    /// <summary>
    /// Needs the globals list and count, and a row with the children name, level and icon. Names
    /// differ for each index, while levels repeat after 60 entries and colours after 5.
    /// </summary>
    const string Script = """
        list:AddItemsByIndexOneType("row", true, count, list:AddSetItemFunc(function(row, _, index)
            Bound = (Bound or 0) + 1
            row:Find("name").SceneObject:Get("Text").Content = "Guard " .. index
            row:Find("level").SceneObject:Get("Text").Content = "Level " .. index % 60
            row:Find("icon").SceneObject:Get("Image").Color = Color(index % 5 / 5, 1, 1, 1)
        end, true))
        list:UpdateView(true)
        """;

    public static void Run()
    {
        FrameTime.Print("A flung list of 10,000 entries, against one of 100", Measure(10_000, 0), Measure(100, 0));
        FrameTime.Print("The same beside 3,000 other objects, against a frame at 60 Hz", Measure(10_000, 3000), 1000.0 / 60);
    }

    static double Measure(int count, int others)
    {
        // Created outside the Headless call, because Bound is read after the measurement.
        using var lua = new LuaEnv();
        var time = Stage.Headless(() =>
        {
            ZVUIManager.Init(null);
            var layer = ZVUIManager.root!.Find("Loading")!;
            for (var i = 0; i < others; i++) Box("other", layer, 10, 10).Add<Image>();
            var item = Box("list", layer, 400, 700);
            item.Add<RectMask>();
            var list = item.Add<ZVUIListView>();
            list.Content = RectTransform.Create("content", item.Transform);
            list.direction = ZVUIScrollView.Direction.Vertical;
            list.Horizontal = false;
            var row = Box("row", list.Content, 400, 80).Transform;
            Box("name", row, 200, 30).Add<Text>();
            Box("level", row, 200, 30).Add<Text>();
            Box("icon", row, 60, 60).Add<Image>();

            Classes.AddAll(lua);
            lua.Globals.Set("list", list);
            lua.Globals.Set("count", count);
            lua.Run(Script, "list.lua");
            var speed = 3000f;
            // Rows are 80 high, so 100 entries turn at 8,000 - 1,000 = 7,000. The view is 700 high
            // and could scroll to 7,300, so the list turns before its end.
            var end = count * 80 - 1000;
            return () =>
            {
                var at = list.GetScrollPos().Y;
                // The sign of the speed matters: without it, a list still beyond the limit would
                // reverse again in the next frame.
                if ((at > end && speed > 0) || (at < 100 && speed < 0)) speed = -speed;
                // Set anew in each frame so that the fling doesn't die down; 3,000 a second is 50
                // units a frame.
                list.Velocity = new Vector2(0, speed);
                Clock.Advance(1.0 / 60);
                Host.RunFrame();
            };
        });
        ZVUIManager.UnInit();
        // A list at rest fills few rows, so a low count means that the time isn't that of
        // scrolling.
        if (lua.Globals.Get<int>("Bound") < 1000) throw new InvalidOperationException("The list didn't scroll");
        return time;
    }

    static SceneObject Box(string name, Transform parent, float width, float height)
    {
        var rect = RectTransform.Create(name, parent);
        rect.SizeDelta = new Vector2(width, height);
        return rect.SceneObject;
    }
}
