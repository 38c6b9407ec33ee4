using System.Numerics;
using System.Text.Json;
using Client.WorldMap.Cells;
using Client.WorldMap.Fog;
using Engine;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweens;
using Testing;
using Xunit;

namespace Client.Tests.WorldMap;

public sealed class FogTests : Headless
{
    const int Map = 7;

    static WorldMapFogState State => WorldMapFogState.Instance;

    [Fact]
    public void The_mask_follows_random_reveals()
    {
        var dice = new Random(4);
        var provinces = Enumerable.Range(1, 3).ToDictionary(id => id,
            _ => Enumerable.Range(0, 50).Select(_ => dice.Next(-5, 54_410)).ToArray());
        WriteMapFile("fog_info", JsonSerializer.Serialize(provinces));
        WorldMapFog[] layers = [MakeFog(), MakeFog()];
        var isClear = new HashSet<(int, int)>();

        for (var step = 0; step < 40; step++)
        {
            var x = dice.Next(-9, 345);
            var y = dice.Next(-9, 165);
            var visible = dice.Next(3) > 0;
            var right = x + dice.Next(-2, 60);
            var top = y + dice.Next(-2, 40);
            var id = dice.Next(1, 4);
            var cells = (step % 4) switch
            {
                0 =>
                    from i in Enumerable.Range(x, Math.Max(0, right - x + 1))
                    from j in Enumerable.Range(y, Math.Max(0, top - y + 1))
                    select (i, j),
                1 => [(x, y), (right, top)],
                2 => provinces[id].Select(index => (index % 340, index / 340)),
                _ => [(339, 159)],
            };
            var fog = layers[step % 3 / 2];
            if (step % 4 == 0) fog.SetRectVisible(x, y, right, top, visible);
            else if (step % 4 == 1) fog.SetGridXYListVisible([x, right], [y, top], visible);
            else if (step % 4 == 2) fog.SetProvinceVisible(Map, [99, id], visible);
            else State.SetBufferByMapIndex(54_399, !visible);
            if (visible) isClear.UnionWith(cells);
            else isClear.ExceptWith(cells);
            Frame();

            foreach (var mask in layers.Select(layer => TextureOf(layer, "_MaskTex").Data))
                for (var i = 0; i < mask.Length; i++)
                    if (mask[i] != (isClear.Contains((i % 680 / 2, i / 680 / 2)) ? 0 : 128) || State.GetBufferVisible(i) != mask[i] > 0)
                        Assert.Fail($"Pixel {i} is wrong after step {step}");
        }
    }

    [Fact]
    public void The_frame_in_which_a_layer_is_made_shows_what_is_revealed_in_it()
    {
        WriteMapFile("fog_info", """{ "1": [2] }""");
        WriteMapFile("center_area_coords", """{ "1": [3] }""");
        var fog = MakeFog();
        fog.SetRectVisible(0, 0, 0, 0, true);
        fog.SetGridXYListVisible([1], [0], true);
        fog.SetProvinceVisible(Map, [1], true);
        fog.SetInnerAreaVisible(Map, [1], true);
        Assert.Equal([0, 0, 0, 0, 0, 0, 0, 0, 128], TextureOf(fog, "_MaskTex").Data[..9]);
    }

    /// <summary>The rows go from top to bottom, and # is fog.</summary>
    [Theory]
    [InlineData("... ... ...", null)]
    [InlineData("... .#. ...", "Fog_middle")]
    [InlineData("### #.# ###", "Fog_down_left_corner")]
    [InlineData("... #.. ##.", "Fog_up_right_corner")]
    [InlineData("... ..# .##", "Fog_up_left_corner")]
    [InlineData("##. #.. ...", "Fog_down_right_corner")]
    [InlineData("#.. #.. #..", "Fog_right_middle")]
    [InlineData("... #.# ...", "Fog_left_middle")]
    [InlineData("### ... ...", "Fog_down_middle")]
    [InlineData(".#. ... .#.", "Fog_up_middle")]
    [InlineData("... ... #..", "Fog_up_right")]
    [InlineData("... ... #.#", "Fog_up_left")]
    [InlineData("#.. ... .#.", "Fog_down_right")]
    [InlineData("..# ... ...", "Fog_down_left")]
    public void A_cell_shows_the_last_edge_tile_that_applies(string rows, string? tile)
    {
        for (var i = 0; i < 9; i++) State.SetCell(9 + i % 3, 11 - i / 3, rows.Replace(" ", "")[i] == '#');
        Assert.Equal([tile], ZVMapUtil.GetFogTypeList(10, 10));
    }

    [Fact]
    public void Twinkles_pulse_without_garbage_and_are_wiped_when_they_stop()
    {
        var fog = MakeFog();
        var near = Drawable().Add<FogNearTwinkle>();
        fog.SetGridXYRangeTwinkle([338, 345, 7], [0, 1, 7], 2, (float)Clock.RealTime, true);
        near.SetGridTwinkle([near.Transform], 2, [(float)Clock.RealTime], [0], [0], true);
        fog.SetGridXYListTwinkle([], [], 2, 0, false);
        Frame(2.5);

        var twinkles = TextureOf(fog, "_FlashTex1");
        Assert.Equal(16, twinkles.Pixels.Count(new Color32(64, 0, 0)));
        Assert.Equal(0.25f, near.Require<Renderer>().Material.Get("_Color").Vector.X, 0.001f);
        Assert.Equal(0, LeastAllocation(() => Frame()));

        fog.SetGridXYRangeTwinkle([], [], 2, 0, true);
        near.ClearTwink(near.Transform);
        Frame();
        Assert.False(twinkles.Pixels.ContainsAnyExcept(default(Color32)));
        Assert.Equal(Vector4.Zero, near.Require<Renderer>().Material.Get("_Color").Vector);

        // Unlike a stop, a reset leaves the colour as it is.
        near.SetGridTwinkle([near.Transform], 2, [(float)Clock.RealTime], [0], [0], true);
        Frame(2.5);
        near.Reset();
        Frame(0.3);
        Assert.Equal(0.25f, near.Require<Renderer>().Material.Get("_Color").Vector.X, 0.001f);
    }

    [Fact]
    public void A_missing_or_broken_map_file_changes_nothing()
    {
        var fog = MakeFog();
        var richness = Drawable().Add<ResourceRichnessRenderer>();
        var mesh = richness.SceneObject.Add<MeshFilter>();
        WriteMapFile("res_richness",
            JsonSerializer.Serialize(
                new { richness = Enumerable.Range(0, 40).Select(c => Enumerable.Range(0, 40).Select(r => (c, r) == (2, 5) ? 6 : 7)) }));
        richness.Draw(Map);

        WriteMapFile("res_richness", """{ "richness": [[1, 2]] }""");
        WriteMapFile("fog_info", """{ "1": [0, 1, 2""");
        Expect("res_richness_7.txt' needs a member");
        Expect("fog_info_7.txt' is broken");
        richness.Draw(Map);
        fog.SetProvinceVisible(Map, [1], true);
        fog.SetInnerAreaVisible(Map, [1], true);

        Assert.False(ZVMapUtil.IsFogClear(0, 0));
        Assert.Equal([new(6, 0, 15), new(6, 0, 18), new(9, 0, 18), new Vector3(9, 0, 15)], mesh.Mesh!.Positions);
        Assert.Equal(new Vector2(0.35f, 0.6f), mesh.Mesh.Uv![0]);
        Assert.Equal(("", null), (ZVMapUtil.GetCavePosData(Map), ZVMapUtil.GetMidLandData(Map)));

        // Files are kept until the reload.
        WriteMapFile("fog_info", """{ "1": [0] }""");
        ZVMapUtil.UnInit();
        fog.SetProvinceVisible(Map, [1], true);
        Assert.True(ZVMapUtil.IsFogClear(0, 0));
    }

    [Fact]
    public void The_rhombus_fog_fades_outwards_and_keeps_its_cells_through_a_reset()
    {
        var fog = Drawable().Add<RhombusGridFog>();
        var mask = TextureOf(fog, "_MaskTex").Data;
        int[] xs = [.. Enumerable.Range(0, 400).Select(i => i % 40 - 10)], ys = [.. Enumerable.Range(0, 400).Select(i => i / 40 + 40)];
        int Near() => mask[(160 + 47) * 513 + 157];             // cell (0, 44)
        int Far() => mask[(160 + 21) * 513 + 209];              // cell (25, 44)

        fog.SetGridXYListColor(xs, ys, Color.Black, gradual: true, 44);
        fog.SetGridXYListVisible([100, -9000], [100, 3], true);
        PlayUntil(() => !fog.IsBusy);
        Assert.InRange(Near(), 150, Far() - 50);

        fog.SetGridXYListVisible(xs, ys, true, tween: true, 44);
        Frame();
        fog.Reset();
        PlayUntil(() => !fog.IsBusy);
        Assert.False(mask.AsSpan().ContainsAnyExcept(byte.MaxValue));

        fog.SetGridXYListVisible([70], [70], true, tween: true, 70 * 10000 + 70);
        PlayUntil(() => !fog.IsBusy);
        Assert.Equal((0, 0), (Near(), Far()));
    }

    [Fact]
    public void The_explore_range_goes_by_its_real_size_when_its_form_changes()
    {
        var root = new SceneObject("range");
        var background = new SceneObject("background", root.Transform).Add<MeshRenderer>();
        var cover = new SceneObject("cover", root.Transform).Add<MeshRenderer>();
        var range = root.Add<FogExploreRange>();
        range.Reset();
        range.SetGridXYListVisible(2, 1, [0, 1], [0, 0]);
        range.SetGridXYListVisible(3, [0], [0]);
        range.SetGridXYListVisible(2, 1, [1, -1], [0, 0]);

        var mask = TextureOf(cover, "_MaskTex");
        Assert.Equal((10, 5, 25, 255, 0), (mask.Width, mask.Height, mask.Data.Count(alpha => alpha == 0), mask.Data[44], mask.Data[45]));
        Assert.Null(background.Material.Get("_MaskTex").Texture);
    }

    [Fact]
    public void A_new_dissolve_index_ends_the_fade_of_the_last()
    {
        var layer = Drawable();
        var parallax = Asleep<WorldMapFogParallax>(component => component.baseMap = [layer]);
        float Progress() => layer.Get<Renderer>()!.Properties.TryGet("_TestProgress", out var value) ? value.Float : -1;

        parallax.SetDissolveIndex(1, immediate: false);
        Frames(60);
        parallax.SetDissolveIndex(1, immediate: false);
        Assert.InRange(Progress(), 0.5f, 0.9f);
        parallax.SetDissolveIndex(2, immediate: true);
        Frame();
        Assert.Equal(1, Progress());
    }

    [Fact]
    public void Fog_layers_show_what_was_set_while_they_were_hidden()
    {
        var layer = Drawable();
        Asleep<WorldMapFogParallax>(component =>
        {
            component.baseMap = [layer];
            component.SetDissolveIndex(3, immediate: true);
            component.SetWorldScale(2);
        });
        float Value(string name) => layer.Get<Renderer>()!.Properties.TryGet(name, out var value) ? value.Float : -1;
        Assert.Equal((3, 1, 2), (Value("_TestRoudIndex"), Value("_TestProgress"), Value("_WorldScale")));
    }

    static void WriteMapFile(string name, string text) => File.WriteAllText(Device.Hold("static_files", $"{name}_{Map}.txt"), text);

    static SceneObject Drawable() => new SceneObject("fog").Add<MeshRenderer>().SceneObject;

    static Texture TextureOf(Component fog, string name) => fog.Require<Renderer>().Material.Get(name).Texture!;

    static WorldMapFog MakeFog() => Asleep<WorldMapFog>(fog =>
    {
        fog.curve = new AnimationCurve(new CurveKey(0, 0, 1, 1), new CurveKey(1, 1, 1, 1));
        fog.color_list = [new(), new(), new() { start_color = Color.Black, end_color = new Color(1, 0, 0), speed = 2 }, new()];
    });

    /// <summary>Sets a component up before it wakes, as a template does.</summary>
    static T Asleep<T>(Action<T> setUp) where T : Component, new()
    {
        var item = Drawable();
        item.Active = false;
        var component = item.Add<T>();
        setUp(component);
        item.Active = true;
        return component;
    }
}
