using Client.App;
using Client.Presentation.Quality;
using Client.Presentation.Rendering;
using Client.Script;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Lua;
using Engine.Objects;
using Testing;
using Xunit;

namespace Client.Tests.Presentation;

public sealed class LookScriptTests : Headless
{
    sealed class NamedGpu : NoGpu, IGpu
    {
        public string Told { get; set; } = "";

        string IGpu.Name => Told;
    }

    readonly NamedGpu _gpu = new();

    protected override HostOptions Options => base.Options with { Gpu = _gpu };

    [Theory]
    [InlineData("llvmpipe (LLVM 19.1.7, 256 bits)", null, 0, 0)]
    [InlineData("Microsoft Basic Render Driver", 2, 0, 2)]
    [InlineData("Some Card 9000", null, 2, 2)]
    public void The_games_script_decides_the_device_level_by_the_GPU(string gpu, int? held, int stored, int level)
    {
        _gpu.Told = gpu;
        Launch.HoldDeviceLevel(held);
        ConfigUtil.Init();
        DeviceManager.SetDeviceLevel();
        PostProcessingManager.Init();
        DeviceManager.Init();
        using var lua = new LuaEnv();
        Classes.AddAll(lua);
        lua.Run(
            "local module = (function() "
                + $"{File.ReadAllText(Path.Combine(Folders.Content, "packages", "lua", "start", "device_level.lua"))} end)() "
                + "module.apply()",
            "device_level");
        Assert.Equal((stored, level), (ConfigUtil.GetIntField(ConfigType.DeviceType), (int)DeviceManager.GetDeviceLevel()));
        Assert.Equal(level == 0 ? (30, false, 1, 2) : (60, true, 4, 1),
            (Host.Window.FrameRate, PostProcessingManager.OpenPlannrShadow, Graphics.Pipeline.Samples, Graphics.Pipeline.MainLightMode));
    }

    [Fact]
    public void A_script_grabs_the_base_cameras_picture()
    {
        PostProcessingManager.Init();
        new SceneObject("camera").Add<Camera>().SceneObject.Add<URPBaseCamera>();
        using var lua = new LuaEnv();
        Classes.AddAll(lua);
        lua.Run(
            "PostProcessingManager.StartGrabKawasePic({ URPBaseCamera.GetInstance():GetCamera() }, "
                + "7, function(index, done) told = index .. tostring(done) end)",
            "grab");
        Frame();
        Assert.Equal("7true", lua.Run("return told", "told")[0]);
    }
}
