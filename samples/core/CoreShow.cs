/*
 * Follows the client through three starts on one object, so _starts keeps counting across the
 * reloads. On each start Play() replaces the Lua environment, runs the script in it, and
 * broadcasts open, open and close. The first two starts end with a reload, which brings Play()
 * round again; the third writes the new count and ends the program.
 */
using System.Collections;
using System.Globalization;
using Client.App;
using Client.Common.Json;
using Engine;
using Engine.Content;
using Engine.Lua;
using Engine.Routines;

namespace Samples;

/// <summary>
/// Tells which managers start and which messages pass. After each start a script lets a
/// small window open once and keeps it from opening again. The client reloads twice; the settings count the scene's runs.
/// </summary>
sealed class CoreShow : GameShow
{
    const int Starts = 3;
    const string Window = "Hello";

    LuaEnv? _lua;
    int _starts;

    protected override void Awake()
    {
        GamePlugin.Plugins.Add((Window, EnumPluginType.UI, typeof(HelloCtl)));
        base.Awake();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _lua?.Dispose();
    }

    protected override void TellLog(LogLine line)
    {
        // Only the first word of a start line is told; the base class gets the whole line.
        if (line.Channel == "start") News.Tell($"start {line.Text.Split(' ')[0]}");
        base.TellLog(line);
    }

    protected override void Hear(string key)
    {
        News.Tell(key);
        base.Hear(key);
    }

    protected override IEnumerator Play()
    {
        yield return null;
        if (++_starts == 1) News.Tell($"Runs that config.json knows: {Runs}");
        // The last start's environment goes before a new one is made, and OnDestroy() disposes of
        // the final one.
        _lua?.Dispose();
        _lua = new LuaEnv();
        AppClasses.AddTo(_lua);
        _lua.Run(BuiltIn.Load<TextAsset>("core")!.Bytes, "core.lua");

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
        ConfigUtil.ModifyField(ConfigType.UiSettingChoose, JSONObject.StringJson($"{Runs + 1}"));
        News.Tell($"Runs that config.json knows: {Runs}");
        Sample.End();
    }

    static int Runs
    {
        get
        {
            var text = ConfigUtil.GetStringField(ConfigType.UiSettingChoose);
            // A missing or unreadable number counts as 0, so the first run ever writes 1.
            return int.TryParse(text, CultureInfo.InvariantCulture, out var runs) ? runs : 0;
        }
    }
}
