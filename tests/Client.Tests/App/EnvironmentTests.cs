using Client.App;
using Engine;
using Testing;
using Xunit;

namespace Client.Tests.App;

public sealed class EnvironmentTests : Headless
{
    static readonly string s_content = Directory.CreateTempSubdirectory("client-content-").FullName;

    protected override HostOptions Options => base.Options with { ContentFolder = s_content };

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(s_content, recursive: true);
    }

    [Fact]
    public void The_environment_chooses_the_game_server()
    {
        var file = Path.Combine(s_content, "resources", "Config", "UrlReplaceJson.json");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, """
            {"release": {"socket_url": "10.0.0.1:1"}, "debug": {"qat": {"socket_url": "10.0.0.2:27500"}, "art": {"socket_url": "10.0.0.3:port"}}}
            """);
        Expect("'debug', 'test'");
        (bool Release, BACKSTAGE_SELECT_TYPE Environment, string Server, string App)[] rows =
        [
            (true, BACKSTAGE_SELECT_TYPE.qat, "10.0.0.1:1", Const.APP_STORE_ID),
            (false, BACKSTAGE_SELECT_TYPE.qat, "10.0.0.2:27500", "2023042708"),
            (false, BACKSTAGE_SELECT_TYPE.art, "10.0.0.3:0", "2022091900"),
            (false, BACKSTAGE_SELECT_TYPE.test, "10.0.0.3:0", "20231010"),          // not in the configuration, so the address stays
        ];
        foreach (var (release, environment, server, app) in rows)
        {
            Const.IS_RELEASE = release;
            UrlReplaceModel.BACKSTAGE_SELECT = environment;
            UrlReplaceModel.StartReplaceUrl();
            Const.SetAppID();
            Assert.Equal((server, app), ($"{Const.s_init_host}:{Const.s_init_port}", Const.APP_ID));
        }
    }
}
