using Client.Presentation.Rendering;
using Engine.Drawing;
using Engine.Objects;
using Testing;
using Xunit;

namespace Client.Tests.Presentation;

public sealed class GrabTests : Headless
{
    /// <summary>
    /// A digit starts that grab, "+" one whose callback starts number 9, "s" stops the next digit's; "f" is
    /// a frame, "p" a screenshot, "i" Init.
    /// </summary>
    [Theory]
    [InlineData("1ff", "1 done")]
    [InlineData("12f", "1 replaced, 2 done")]
    [InlineData("1s1f", "")]
    [InlineData("2s1f", "2 done")]
    [InlineData("+f", "0 done")]
    [InlineData("+ff", "0 done, 9 done")]
    [InlineData("+fp", "0 done")]
    [InlineData("1i2f", "2 done")]
    public void A_grab_calls_back_at_most_once(string steps, string expected)
    {
        PostProcessingManager.Init();
        Camera[] cameras = [new SceneObject("first").Add<Camera>(), new SceneObject("second").Add<Camera>()];
        var told = new List<string>();
        for (var i = 0; i < steps.Length; i++)
        {
            switch (steps[i])
            {
                case 'f': Frame(); break;
                case 'p': Screenshot.Take(); break;
                case 'i': PostProcessingManager.Init(); break;
                case 's': PostProcessingManager.StopGrabKawasePic(steps[++i] - '0'); break;
                default: Start(steps[i] == '+' ? 0 : steps[i] - '0'); break;
            }
        }
        Assert.Equal(expected, string.Join(", ", told));

        void Start(int number) => PostProcessingManager.StartGrabKawasePic(number == 9 ? cameras[..1] : cameras, number, (index, isDone) =>
        {
            told.Add($"{index} {(isDone ? "done" : "replaced")}");
            if (index == 0) Start(9);
        });
    }

    /// <summary>The callback runs in the middle of drawing, and scripts do anything in it.</summary>
    [Theory]
    [InlineData("destroys its camera")]
    [InlineData("removes an overlay")]
    [InlineData("adds an overlay")]
    [InlineData("fails")]
    public void Drawing_goes_on_after_a_callback_that(string deed)
    {
        PostProcessingManager.Init();
        Camera main = Add("main", 0), grabbed = Add("grabbed", 1), last = Add("last", 2);
        main.SceneObject.Add<URPBaseCamera>();
        URPBaseCamera.AddOverlayCamera(grabbed);
        URPBaseCamera.AddOverlayCamera(last);
        if (deed == "fails") Expect(nameof(KawaseGrabPassFeature));
        PostProcessingManager.StartGrabKawasePic([grabbed], 1, (_, _) =>
        {
            if (deed == "destroys its camera") grabbed.SceneObject.DestroyNow();
            else if (deed == "removes an overlay") URPBaseCamera.RemoveOverlayCamera(grabbed);
            else if (deed == "adds an overlay") URPBaseCamera.AddOverlayCamera(Add("new", 0));
            else throw new InvalidOperationException();
        });
        var drawn = new List<Camera>();
        Camera.Drawn += drawn.Add;
        Frames(2);
        Camera.Drawn -= drawn.Add;
        Assert.Equal((2, false), (drawn.Count(camera => camera == last), PostProcessingManager.OpenKawaseGrab));
    }

    [Fact]
    public void Overlays_are_sorted_by_depth_and_equal_ones_keep_their_order()
    {
        var cameras = new[] { 2, 1, 2, 0, 2 }.Select((depth, i) => Add($"{i}", depth)).ToArray();
        URPBaseCamera.AddOverlayCamera(cameras[0]);         // there is no stack yet
        var main = Add("main", 0);
        main.SceneObject.Add<URPBaseCamera>();
        foreach (var camera in cameras.Append(cameras[0])) URPBaseCamera.AddOverlayCamera(camera);
        cameras[3].SceneObject.DestroyNow();
        URPBaseCamera.UpdateOverlayCamera();
        Assert.Equal(["1", "0", "2", "4"], main.Overlays.Select(camera => camera.Name));
    }

    [Fact]
    public void Cameras_with_their_own_pace_draw_when_they_should()
    {
        Camera slow = Add("slow", 0), onScreen = Add("on screen", 0), eager = Add("eager", 0);
        var shared = new RenderTexture(8, 8);
        eager.Target = shared;
        slow.Target = shared;
        slow.SceneObject.Add<FixedRenderCamera>();
        onScreen.SceneObject.Add<FixedRenderCamera>();
        eager.SceneObject.Add<UpdateCamera>();
        var drawn = new List<Camera>();
        Camera.Drawn += drawn.Add;
        Frames(120, 1.0 / 120);
        Camera.Drawn -= drawn.Add;
        Assert.InRange(drawn.Count(camera => camera == slow), 29, 31);
        Assert.Equal(120, drawn.Count(camera => camera == onScreen));
        Assert.Equal(120 + drawn.Count(camera => camera != eager), drawn.Count(camera => camera == eager));
    }

    static Camera Add(string name, float depth)
    {
        var camera = new SceneObject(name).Add<Camera>();
        camera.Depth = depth;
        return camera;
    }
}
