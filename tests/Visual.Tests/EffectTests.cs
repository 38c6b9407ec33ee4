/*
 * Checks lighting, shadows, smoothing, screen effects and lines on small scenes, either by reading
 * single pixels or by comparing the window with a reference picture. The constructor initialises
 * the post-processing and device managers, and each test gets its own main camera. A test then
 * sets what it needs, partly in global state such as Graphics.Pipeline, Surroundings or the device
 * level, before it takes a picture. PixelAt finds a place through the main camera, so that camera
 * has to be in position first. Things in layer 5 stand for the UI and need AddUICamera.
 */
using System.Numerics;
using Client.Presentation;
using Client.Presentation.Quality;
using Client.Presentation.Rendering;
using Client.Presentation.Rendering.Checking;
using Engine;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Drawing.Lines;
using Engine.Objects;
using Xunit;

namespace Visual.Tests;

public sealed class EffectTests : Drawn
{
    static readonly Color s_grass = new Color32(0x7f, 0xb0, 0x69), s_red = new(1, 0, 0), s_blue = new(0, 0, 1);

    readonly Camera _camera = Shapes.Camera();

    public EffectTests()
    {
        PostProcessingManager.Init();
        DeviceManager.Init();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_upward_face_has_its_own_colour_and_no_face_is_a_tenth_brighter(bool isLow)
    {
        Globals.Values.SetKeyword("_LOWDEVICE_ON", isLow);
        var cube = Shapes.Cube(Vector3.Zero, s_grass, 1);
        cube.Transform.LocalEuler = Vector3.Zero;
        LookFromAbove(40);
        // The cube has a side of 1 and stands upright, so this is the middle of its upper face.
        AssertNear(s_grass, PixelAt(new Vector3(0, 0.5f, 0)));

        GlobalColor.SetGlobalColor(GlobalColor.DarkColor);
        // The scene has just been darkened as a whole. This value on the cube's own material has
        // to make up for it, so the same colour is expected again.
        cube.Material.Values.SetColor(GlobalColor.SkillStateLightCof, GlobalColor.SingleLightColor);
        AssertNear(s_grass, PixelAt(new Vector3(0, 0.5f, 0)));

        GlobalColor.ShowSingleDefault(cube);
        GlobalColor.SetGlobalColorDefault();
        // Turns the cube by the light's direction, so that one face meets the light squarely. The
        // red of s_grass is 0x7f = 127, so the brightest pixel may reach at most 127 * 1.1 + 1,
        // which is 140.
        cube.Transform.LookAt(Surroundings.LightDirection);
        Assert.InRange(Screenshot.Take().Pixels.ToArray().Max(pixel => pixel.R), 0x7f, 0x7f * 1.1f + 1);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(2, true)]
    public void A_slanted_edge_is_smooth_above_the_low_level_but_never_in_the_UI(int level, bool isSmooth)
    {
        DeviceManager.ResetDeviceLevel(level);
        // Turned by 20 degrees, the edges run across pixels. With smoothing, some of these get a
        // mixed value between 60 and 220; without it, each is either full or empty.
        Shapes.Square(new Vector3(-0.8f, 0, 0), s_red).Transform.LocalEuler = new Vector3(0, 0, 20);
        Shapes.Square(new Vector3(0.8f, 0, 0), new Color(0, 1, 0), layer: 5).Transform.LocalEuler = new Vector3(0, 0, 20);
        AddUICamera();
        var pixels = Screenshot.Take().Pixels.ToArray();
        Assert.Equal(isSmooth, pixels.Any(pixel => pixel.R is > 60 and < 220));
        // Without this, the next check would also pass if the green square weren't drawn at all.
        Assert.Contains(new Color32(0, 255, 0), pixels);
        Assert.DoesNotContain(pixels, pixel => pixel.G is > 60 and < 220);
    }

    /// <summary>
    /// The window is 320 wide. A limit of 160 halves the picture and counts; 300 would take away
    /// only about 6 percent and is ignored. Scaling back up shows as mixed reds along the edges of
    /// the square.
    /// </summary>
    [Theory]
    [InlineData(160, true)]
    [InlineData(300, false)]
    public void A_resolution_limit_counts_only_if_it_shrinks_by_a_tenth(int width, bool isScaled)
    {
        Graphics.Pipeline.UseMaxResolution = true;
        Graphics.Pipeline.MaxWidth = width;
        Shapes.Square(Vector3.Zero, s_red);
        Assert.Equal(isScaled, Screenshot.Take().Pixels.ToArray().Any(pixel => pixel.R is > 60 and < 220));
        AssertNear(s_red, PixelAt(Vector3.Zero));
    }

    [Fact]
    public void Overlapping_shadows_are_no_darker_than_one()
    {
        _camera.Background = Color.White;
        Surroundings.LightDirection = new Vector3(1, -1, 0);
        LookFromAbove(89);
        // The light falls at 45 degrees towards positive x. Followed back from here, it meets the
        // cube's side at x = 0.3 and y = 0.15, so the point is in shadow but not hidden below the
        // cube.
        var inShadow = new Vector3(0.45f, 0, 0);
        Shapes.Cube(Vector3.Zero, s_red, 0.6f).Transform.LocalEuler = Vector3.Zero;
        AssertNear(Color.White, PixelAt(inShadow));
        PostProcessingManager.OpenPlannrShadow = true;
        var once = PixelAt(inShadow);
        Assert.InRange(once.R, 0.5f, 0.8f);
        // Moved by only 0.1, this cube spans -0.2 to 0.4 in z and also shades the point at z = 0.
        // Shadows that added up would make it darker than before.
        Shapes.Cube(new Vector3(0, 0, 0.1f), s_red, 0.6f).Transform.LocalEuler = Vector3.Zero;
        AssertNear(once, PixelAt(inShadow));
    }

    /// <summary>The small green square belongs to the UI, and no effect may touch it.</summary>
    [Theory]
    [InlineData("bloom")]
    [InlineData("refraction")]
    [InlineData("radial-blur")]
    [InlineData("fade")]
    [InlineData("overdraw")]
    public void An_effect_changes_the_scene_and_not_the_UI(string effect)
    {
        DeviceManager.ResetDeviceLevel(2);
        Shapes.Square(new Vector3(-0.7f, 0.3f, 0), Color.White, 0.7f);
        Shapes.Square(new Vector3(-0.3f, -0.1f, 0), new Color(0.2f, 0.4f, 0.8f), 0.7f);
        var cube = Shapes.Cube(new Vector3(0.7f, 0, 0), s_grass, 0.8f);
        Shapes.Square(new Vector3(1.2f, -0.9f, 0), new Color(0, 1, 0), 0.3f, layer: 5);
        AddUICamera();
        switch (effect)
        {
            case "bloom":
                Shapes.Square(new Vector3(0.1f, 0.6f, 0), new Color(1, 0.8f, 0.2f), 0.3f);
                _camera.PostProcessing = true;
                break;
            case "refraction": Refract(cube); break;
            case "radial-blur":
                var blur = _camera.SceneObject.Add<RadialBlurControl>();
                {
                    blur.radialBlurMaterial = Resources.Load<Material>("materials/radial_blur");
                    blur.radialBlurEffectOn = true;
                    blur.radialBlurRadius = 0.4f;
                }
                break;
            // The three frames below last 0.3 seconds in all, so the picture catches this fade of
            // 0.4 while it is still under way.
            case "fade": _camera.SceneObject.Add<ScreenFadeController>().duration = 0.4f; break;
            case "overdraw":
                var solid = Resources.Load<Material>("materials/overdraw")!;
                var transparent = Resources.Load<Material>("materials/overdraw_transparent")!;
                _camera.Renderer = new OverDrawRendererData(solid, transparent).Create();
                break;
        }
        Frames(3, 0.1);
        // The effect's name is also that of its reference picture, so a new case needs a picture
        // too.
        Check(effect);
    }

    [Fact]
    public void Lines_have_corners_steps_and_loops_and_a_property_block_leaves_its_neighbour_alone()
    {
        var route = Line([new(-1.4f, 0.3f, 0), new(-0.8f, 1, 0), new(-0.2f, 0.3f, 0), new(1.4f, 0.9f, 0)]);
        route.Gradient.IsStepped = true;
        route.Gradient.SetKeys([new(0, s_red)], [new(0, 1), new(0.75f, 0.3f), new(1, 1)]);
        var loop = Line([new(-1.4f, -0.2f, 0), new(-0.6f, -0.2f, 0), new(-0.6f, -1, 0), new(-1.4f, -1, 0)]);
        loop.Loops = true;
        loop.StartColor = s_blue;
        loop.EndColor = s_grass;
        var trail = new SceneObject("trail").Add<TrailRenderer>();
        trail.Lifetime = 0.5f;
        trail.StartWidth = 0.2f;
        trail.EndWidth = 0;
        // The ten steps take a second and the trail lives for half of one, so its older part is
        // gone by the time of the picture. Each move needs a frame of its own, or the trail would
        // miss that place.
        for (var i = 0; i < 10; i++)
        {
            trail.Transform.Position = new Vector3(-0.9f + i * 0.25f, MathF.Sin(i) * 0.1f, 0);
            Frame(0.1);
        }
        MeshRenderer tinted = Shapes.Cube(new Vector3(0.2f, -0.7f, 0), Color.White),
            neighbour = Shapes.Cube(new Vector3(1.1f, -0.7f, 0), Color.White);
        neighbour.SharedMaterial = Material.Solid;
        tinted.SharedMaterial = Material.Solid;
        // Both cubes were given Material.Solid, so these colours have to stay in the property
        // block of this one. The neighbour must remain white.
        tinted.Properties.SetColor("_Color", new Color(1, 1, 0));
        tinted.PropertiesAt(0).SetColor("_TintColor", new Color(1, 0.5f, 1));
        Check("lines");

        static LineRenderer Line(Vector3[] points)
        {
            var line = new SceneObject("line").Add<LineRenderer>();
            line.Points = points;
            line.WidthMultiplier = 0.12f;
            line.SharedMaterial = new Material(Shader.Find("Effects/Line")!);
            return line;
        }
    }

    [Fact]
    public void Two_windows_each_get_their_own_background_back()
    {
        var cache = new SceneObject("cache").Add<KawaseMaskCacheManager>();
        foreach (var (name, color) in new[] { ("first", s_red), ("second", s_blue) })
        {
            _camera.Background = color;
            PostProcessingManager.StartGrabKawasePic([_camera], 1, null);
            PostProcessingManager.StartCacheKawasePic(name);
            // Lets the grab and the copy under this name finish before the next pass changes the
            // background.
            Frames(2);
        }
        // With a black background, red or blue can only come from the cached picture on the
        // square.
        _camera.Background = Color.Black;
        Shapes.Square(Vector3.Zero, Color.White).SharedMaterial = Resources.Load<Material>("materials/window_background");
        // The last name was never cached. Blue is expected for it because the picture of the step
        // before stays in place.
        foreach (var (name, color) in new[] { ("first", s_red), ("second", s_blue), ("unknown", s_blue) })
        {
            cache.SetCurMask(name);
            AssertNear(color, PixelAt(Vector3.Zero));
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Transparent_things_can_read_the_picture_and_the_depth_so_far(int level)
    {
        DeviceManager.ResetDeviceLevel(level);
        Graphics.Pipeline.OpaqueTexture = true;
        Graphics.Pipeline.DepthTexture = true;
        _camera.Near = 0;
        _camera.Far = 20;
        Shapes.Cube(new Vector3(0, 0, 0.5f), s_red, 1).Transform.LocalEuler = Vector3.Zero;
        // The cube's front is at z = 0, halfway between near 0 and far 20, so the depth read is
        // 0.5 and becomes the blue part. The red read is 1, and sign(1 - 0.5) = 1 becomes the
        // green part. Together they give the (0, 1, 0.5) expected below.
        Shapes.Square(new Vector3(0, 0, -1), Color.White).SharedMaterial = Reading("_CameraOpaqueTexture", "_CameraDepthTexture",
            "vec4(0, sign(texelFetch(_CameraOpaqueTexture, at, 0).r - 0.5), texelFetch(_CameraDepthTexture, at, 0).r, 1)");
        AssertNear(new Color(0, 1, 0.5f), PixelAt(Vector3.Zero));
    }

    [Theory]
    [InlineData("Models/Lit", 1)]
    [InlineData("Models/Lit", 0.5f)]
    [InlineData("Models/Unlit", 0.25f)]
    public void Opacity_leaves_out_its_share_of_a_models_pixels(string shader, float opacity)
    {
        var cube = Shapes.Cube(Vector3.Zero, s_red, 1);
        cube.Material.Shader = Shader.Find(shader)!;
        // Counted before the opacity is set, as the measure for the second count. Pixels are left
        // out and not blended, so those that remain still pass the limit of 100.
        var whole = RedPixels();
        cube.Material.Values.SetFloat("_Opacity", opacity);
        Assert.InRange(RedPixels() / whole, opacity - 0.02f, opacity + 0.02f);

        static float RedPixels() => Screenshot.Take().Pixels.ToArray().Count(pixel => pixel.R > 100);
    }

    [Fact]
    public void The_GPU_blur_reads_its_result_back()
    {
        var mask = new Texture(5, 5);
        mask.SetPixel(2, 1, Color.White);
        var tool = new SceneObject("tool").Add<OutBlurTex>();
        tool.mat = new Material(Shader.Find("Screen/MaskBlur")!);
        tool.GenerateSDFTex(mask, mask, 1, 1);
        // The white pixel (2, 1) has index 1 * 5 + 2 = 7. The blur spreads it with weights of 1, 2
        // and 4 sixteenths, so 255 becomes about 16, 32 and 64. Adding 1 and halving and doubling
        // as integers turns both 15 and 16 into 16, so rounding on the GPU doesn't matter.
        Assert.Equal([16, 32, 16, 32, 64, 32], new[] { 1, 2, 3, 6, 7, 8 }.Select(i => (mask.Pixels[i].G + 1) / 2 * 2));
    }

    /// <summary>The cube shows the picture from further left.</summary>
    static void Refract(Renderer cube)
    {
        // Reading declares two textures and this shader needs one, so the second name only fills
        // the place.
        var material = Reading("_RefrationTex", "_Unused", "texelFetch(_RefrationTex, at - ivec2(110, 0), 0)");
        Graphics.Pipeline.Features.Add(new CustomRefractionFeature
        {
            setting = new()
            {
                mymat = material, cameraLayerMask = 1,
                passEvent = Engine.Drawing.Pipeline.PassEvent.AfterTransparents,
                filterSettings = new() { LayerMask = 1 << cube.SceneObject.Layer, PassNames = [""] },
            },
        });
    }

    /// <summary>
    /// The colour is GLSL that is pasted into main, where it can use at, the pixel being drawn.
    /// Queue 3000 draws after opaque things, so their picture and depth can be read. With two
    /// dollar signs only double braces are filled in, and the single ones of GLSL stay as they are.
    /// </summary>
    static Material Reading(string first, string second, string color) => new(Shader.Read($$"""
        shader Test/Reading
        queue 3000
        cull none
        texture {{first}}
        texture {{second}}
        [vertex]
        void main() { gl_Position = ToClip(Nearer(WorldPosition(), 0.001)); }
        [fragment]
        out vec4 color;
        void main() { ivec2 at = ivec2(gl_FragCoord.xy); color = {{color}}; }
        """, "reading"));

    /// <summary>
    /// Draws layer 5 as an overlay on top of the main camera's picture.
    /// </summary>
    void AddUICamera()
    {
        var camera = Shapes.Camera(layer: 5);
        camera.IsOverlay = true;
        camera.DrawsUI = true;
        _camera.Overlays.Add(camera);
    }

    /// <summary>
    /// The camera turns first, because Forward depends on the angle. Going back 10 along it then
    /// keeps the world's origin in the middle of the picture.
    /// </summary>
    void LookFromAbove(float pitch)
    {
        _camera.Transform.LocalEuler = new Vector3(pitch, 0, 0);
        _camera.Transform.Position = -10 * _camera.Transform.Forward;
    }

    /// <summary>
    /// Takes a new screenshot at each call, so changes made since the last one are included. The
    /// place has to be in view.
    /// </summary>
    Color PixelAt(Vector3 place)
    {
        var point = _camera.WorldToScreen(place);
        return Screenshot.Take().GetPixel((int)point.X, (int)point.Y);
    }

    /// <summary>
    /// The distance covers all four channels together. If only one differs, 0.02 allows about 5
    /// steps of 255.
    /// </summary>
    static void AssertNear(Color expected, Color actual) =>
        Assert.True(Vector4.Distance(expected.ToVector(), actual.ToVector()) < 0.02f, $"{actual} isn't {expected}");
}
