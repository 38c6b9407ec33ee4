/*
 * Drives the client through three starts and tells the news text what it hears. Awake subscribes
 * to the log and to passing messages, and Hear starts Play at each game_load message. Play runs
 * the script in a fresh Lua environment and broadcasts the window's actions. It then asks for a
 * reload, which leads to the next game_load, or after the last start saves the run count.
 */
using System.Collections;
using System.Globalization;
using Client.App;
using Client.Common.Json;
using Engine;
using Engine.Content;
using Engine.Devices;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;

namespace Client.Tools.TestScenes.Core;

/// Sits beside the real GameMain and tells which managers start and which messages pass. After each start a script lets a
/// small window open once and keeps it from opening again. The client reloads twice; the settings count the scene's runs.
sealed class CoreShow : Behaviour
{
    const int Starts = 3;
    const string Window = "Hello";

    LuaEnv? _lua;
    int _starts;

    [Setting] public NewsText News { get; set; } = null!;

    protected override void Awake()
    {
        GamePlugin.Plugins.Add((Window, EnumPluginType.UI, typeof(HelloCtl)));
        Log.Written += TellLog;
        MsgManager.Passing += Hear;
    }

    protected override void OnDestroy()
    {
        // Undoes Awake step by step, since the plugin list and both events are static and would
        // outlive this object.
        GamePlugin.Plugins.RemoveAll(static p => p.Name == Window);
        Log.Written -= TellLog;
        MsgManager.Passing -= Hear;
        _lua?.Dispose();
    }

    void TellLog(LogLine line)
    {
        // Only the first word is told: "Foo 12 ms" becomes "start Foo".
        if (line.Channel == "start") News.Tell($"start {line.Text.Split(' ')[0]}");
        if (line.Channel == "lua") News.Tell(line.Text);
    }

    void Hear(string key)
    {
        News.Tell(key);
        if (key == MsgHelper.Action("system", "game_load")) StartRoutine(Play());
    }

    IEnumerator Play()
    {
        yield return null;
        if (++_starts == 1) News.Tell($"Runs that config.json knows: {Runs}");
        // Nothing that the script kept in Lua survives into the next start. The first start has no
        // environment to drop.
        _lua?.Dispose();
        _lua = new LuaEnv();
        AppClasses.AddTo(_lua);
        _lua.Run(BuiltIn.Load<TextAsset>("scenes/core")!.Bytes, "scenes/core.lua");

        foreach (var action in (string[])["action_open", "action_open", "action_close"])
        {
            MsgManager.Broadcast(MsgHelper.Action(Window, action), new Hashtable { ["text"] = $"Start {_starts} of {Starts}" });
            yield return Wait.Seconds(1);
        }
        if (_starts < Starts)
        {
            MsgManager.Broadcast(MsgHelper.Action("system", "reload"));
            yield break;
        }
        // Stored as text, because Runs reads a string field.
        ConfigUtil.ModifyField(ConfigType.UiSettingChoose, JSONObject.StringJson($"{Runs + 1}"));
        News.Tell($"Runs that config.json knows: {Runs}");
        if (Host.Window is NoWindow) Host.Quit();
    }

    /// <summary>
    /// A missing or unreadable number counts as 0, so the first run stores "1".
    /// </summary>
    static int Runs => int.TryParse(ConfigUtil.GetStringField(ConfigType.UiSettingChoose), CultureInfo.InvariantCulture, out var runs) ? runs : 0;
}
