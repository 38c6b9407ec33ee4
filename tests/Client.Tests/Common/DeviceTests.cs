using Client.App;
using Client.Common;
using Engine.Devices;
using Protocol;
using Testing;
using Xunit;

namespace Client.Tests.Common;

public sealed class DeviceTests : Headless
{
    [Theory]
    [InlineData("SM-G973F,rest", "SM-G973F")]
    [InlineData("Pixel 6\nPro", "Pixel_6_Pro")]
    [InlineData("小米", "%E5%B0%8F%E7%B1%B3")]
    [InlineData("", "none")]
    public void Models_can_stand_in_addresses(string model, string shown) => Assert.Equal(shown, Util.DeviceText(model));

    [Theory]
    [InlineData("iPhone10,3", true, 1, 10)]
    [InlineData("iPad7", true, 2, 7)]
    [InlineData("iPodX,1", false, 3, 0)]
    [InlineData("SM-G973F", false, 0, 0)]
    public void Apple_models_have_a_kind_and_a_number(string model, bool read, int kind, int number) =>
        Assert.Equal((read, kind, number), (Util.ReadAppleModel(model, out var type, out var id), type, id));

    [Theory]
    [InlineData(1024, 768, false, true)]
    [InlineData(1080, 2400, true, false)]
    [InlineData(1000, 1500, false, false)]
    [InlineData(1000, 1500, true, true)]
    public void Wide_screens_count_as_tablets(int width, int height, bool tabletBuild, bool isTablet)
    {
        Screen.Start(width, height);
        Const.IS_IPAD = tabletBuild;
        Assert.Equal(isTablet, Util.IsIpad());
        Const.IS_IPAD = false;
    }

    [Fact]
    public void Languages_have_names_in_files() =>
        Assert.Equal(["english", "english", "traditional_chinese", "czech", "english"],
            new[] { -1, 0, 7, 20, 21 }.Select(Util.GetCurLanguageString));

    [Fact]
    public void The_build_says_what_it_is()
    {
        Const.SetContent();
        Assert.Equal((false, "1.0"), (Const.IS_RELEASE, Const.META_VERSION));
        Assert.Equal(2.1f, Const.VersionNumber("2.10.5"));
        Assert.Equal(long.Parse(File.ReadLines(Util.GetStreamingAssetsPath() + "config/build_time_config.txt").First(), null) + 28800,
            Const.BUILD_VERSION_TIME);
        Assert.Equal(Deployment.Current.CrashReportIds["debug"], Const.BUGLY_APP_ID);
        Const.SetPackType();
        Assert.Equal(("Alpha", false), (Const.PackType, Const.isBVersion));
        Const.IS_RELEASE = true;
        Const.SetPackType();
        Assert.Equal(("Beta", true), (Const.PackType, Const.isBVersion));
    }
}
