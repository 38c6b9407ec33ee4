using Client.App;
using Client.Common.Json;
using Client.Services;
using Engine;
using Engine.Devices;
using Testing;
using Xunit;

namespace Client.Tests.Services;

public sealed class DeviceIdTests : Headless
{
    string _language = "";

    protected override HostOptions Options => base.Options with { Window = new NoWindow { Language = _language } };

    string StartAndGetId()
    {
        Restart();
        ConfigUtil.Init();
        return AndroidSetting.GetIdfa();
    }

    [Fact]
    public void The_ids_outlast_a_restart_and_the_id_file_wins_once_it_exists()
    {
        var id = StartAndGetId();
        Assert.Contains(DeviceFacts.Id, File.ReadAllText(Path.Combine(Folders.Data, "preferences.json")));
        Assert.Equal((Guid.Parse(DeviceFacts.Id).ToString(), id), (id, ZorvUDID.GetUDID()));
        Assert.DoesNotContain(id, File.ReadAllText(Path.Combine(Folders.Data, "config.json")));
        Assert.Equal(id, StartAndGetId());

        ConfigUtil.DeleteFile();
        Preferences.Remove("DeviceId");
        Assert.NotEqual(id, StartAndGetId());
        Assert.Equal((id, id), (ZorvUDID.GetUDID(), File.ReadAllText(ZorvUDID.GetLocalPath("/zorvudid.txt"))));
    }

    [Theory]
    [InlineData("not base64!")]
    [InlineData("AAAAAAAAAAAAAAAA")]
    public void Either_stored_id_can_be_damaged_without_changing_the_advertising_id(string damaged)
    {
        var id = StartAndGetId();
        ConfigUtil.ModifyField(ConfigType.PU, JSONObject.StringJson(damaged));
        Assert.Equal(id, StartAndGetId());

        Preferences.Set("DeviceId", damaged);
        Assert.Equal(id, StartAndGetId());
        Assert.True(Guid.TryParse(DeviceFacts.Id, out _));
    }

    [Theory]
    [InlineData("de-AT", "AT")]
    [InlineData("zh-Hant-TW", "TW")]
    [InlineData("de", null)]
    [InlineData("", null)]
    public void The_country_is_the_region_of_the_language(string language, string? country)
    {
        _language = language;
        Restart();
        Assert.Equal(country, ZVCountryCode.GetCountryCode());
    }
}
