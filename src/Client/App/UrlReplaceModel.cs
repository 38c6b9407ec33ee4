using System.Globalization;
using Client.Common.Json;
using Engine;
using Engine.Content;

namespace Client.App;

/// <summary>The back-end environment that this process talks to. Main thread only.</summary>
static class UrlReplaceModel
{
    const string ConfigFile = "Config/UrlReplaceJson";

    public static BACKSTAGE_SELECT_TYPE BACKSTAGE_SELECT = BACKSTAGE_SELECT_TYPE.dev;

    public static void Init() { }

    public static void UnInit() { }

    /// <summary>Writes the selected environment's game server address into Const. Release builds use the "release" entry.</summary>
    public static void StartReplaceUrl()
    {
        var asset = BuiltIn.Load<TextAsset>(ConfigFile);
        var config = new JSONObject(asset?.Text);
        if (asset != null) BuiltIn.Unload(asset);
        var name = BACKSTAGE_SELECT.ToString();
        var entry = Const.IS_RELEASE ? config["release"] : config["debug"]?[name];
        if (entry?["socket_url"] is not { IsString: true } url)
        {
            Log.Error("app",
                $"'{ConfigFile}' has no text 'socket_url' under {(Const.IS_RELEASE ? "'release'" : $"'debug', '{name}'")}: the game "
                    + $"server stays {Const.s_init_host}:{Const.s_init_port}");
            return;
        }
        var parts = url.str.Split(':');
        Const.s_init_host = parts[0];
        _ = int.TryParse(parts.ElementAtOrDefault(1), CultureInfo.InvariantCulture, out Const.s_init_port);
    }
}
