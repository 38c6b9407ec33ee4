using Client.App;
using Client.Common.Json;
using Client.Presentation.Quality;
using Engine;
using Engine.Drawing;
using Testing;
using Xunit;

namespace Client.Tests.Services;

public sealed class DeviceLevelTests : Headless
{
    public DeviceLevelTests() => ConfigUtil.Init();

    static (bool, int, int) Resolution => (Graphics.Pipeline.UseMaxResolution, Graphics.Pipeline.MaxWidth, Graphics.Pipeline.MaxHeight);

    [Theory]
    [InlineData(-1, false, false, true, 1920)]
    [InlineData(0, true, false, false, 1280)]
    [InlineData(1, false, true, false, 1280)]
    [InlineData(3, false, false, false, 1920)]
    public void The_stored_level_decides(int stored, bool low, bool medium, bool high, int width)
    {
        ConfigUtil.ModifyField(ConfigType.DeviceType, new JSONObject(stored));
        DeviceManager.SetDeviceLevel();
        DeviceManager.Init();
        DeviceManager.DynamicSetRenderScale();
        Assert.Equal((low, medium, high, width),
            (DeviceManager.IsLowLevel(), DeviceManager.IsMediumLevel(), DeviceManager.IsHighLevel(), Graphics.Pipeline.MaxWidth));
    }

    [Fact]
    public void Scripts_change_level_resolution_and_frame_rate_without_storing_them()
    {
        DeviceManager.SetDeviceLevel();
        DeviceManager.Init();
        DeviceManager.ResetDeviceLevel(0);
        DeviceManager.ResetRenderScale(0, 0);
        Assert.Equal((true, (true, 1280, 720), -1),
            (DeviceManager.IsLowLevel(), Resolution, ConfigUtil.GetIntField(ConfigType.DeviceType)));
        DeviceManager.ResetRenderScale(0, 600);
        Assert.Equal((true, 0, 600), Resolution);

        DeviceManager.ResetFrameRate(45);
        Const.IsSetFrameRateManually = true;
        DeviceManager.ResetFrameRate(20);
        Assert.Equal((45, 45), (Const.FrameRate, Host.Window.FrameRate));
    }

    [Theory]
    [InlineData(true, 1, 2, 7, 1)]
    [InlineData(false, 1, 1, int.MaxValue, 1)]
    [InlineData(false, -2, 2, 0, -1)]
    [InlineData(false, -1, 2, 7, -1)]
    public void The_developers_choice_is_stored_except_in_a_release(bool release, int choice, int level, int version, int choiceAfter)
    {
        ConfigUtil.ModifyField(ConfigType.DeviceType, new JSONObject(2));
        ConfigUtil.ModifyField(ConfigType.DeviceConfigVersion, new JSONObject(7));
        Const.IS_RELEASE = release;
        Const.DEVICE_TYPE_DEBUG = choice;
        DeviceManager.SetFakeDeviceLevel();
        Assert.Equal((level, version, choiceAfter),
            (ConfigUtil.GetIntField(ConfigType.DeviceType), ConfigUtil.GetIntField(ConfigType.DeviceConfigVersion),
                Const.DEVICE_TYPE_DEBUG));
    }
}
