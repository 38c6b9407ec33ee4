using System.Collections;
using Client.App;
using Client.Common.Json;
using Client.Diagnostics;
using Engine;
using Engine.Devices;
using Engine.Objects;

namespace Samples;

/// <summary>
/// Sits beside the real GameMain: plays each time that the client has started, in place of loading the game, and tells what
/// scripts print.
/// </summary>
abstract class GameShow : Behaviour
{
    const int English = 0;

    int? _playersLanguage;

    [Setting] public NewsText News { get; set; } = null!;

    protected override void Awake()
    {
        Log.Written += TellLog;
        Log.Written += QuitIfBroken;
        MsgManager.Passing += SpeakEnglish;
        MsgManager.Passing += Hear;
    }

    protected override void OnDestroy()
    {
        Log.Written -= TellLog;
        Log.Written -= QuitIfBroken;
        MsgManager.Passing -= SpeakEnglish;
        MsgManager.Passing -= Hear;
    }

    protected override void OnQuit()
    {
        if (_playersLanguage is { } language) SetLanguage(language);
    }

    protected virtual void TellLog(LogLine line)
    {
        if (line.Channel == "lua") News.Tell(line.Text);
    }

    protected virtual void Hear(string key)
    {
        if (key != "system:game_load") return;
        MsgManager.RemoveListener(key, "Loading:action_open");
        Collectors.MustWait = false;            // no notice is shown here, so there is none to agree to
        StartRoutine(Play());
    }

    protected abstract IEnumerator Play();

    /// <summary>Changes the game's language until the scene ends.</summary>
    protected void Speak(int language)
    {
        _playersLanguage ??= ConfigUtil.GetIntField(ConfigType.LanguageId);
        SetLanguage(language);
    }

    static void SetLanguage(int language) => ConfigUtil.ModifyField(ConfigType.LanguageId, new JSONObject(language));

    /// <summary>The checks of a headless run compare words and numbers as a player sees them, so it starts in English.</summary>
    void SpeakEnglish(string key)
    {
        if (key == "system:game_load" && _playersLanguage == null && Host.Window is NoWindow) Speak(English);
    }

    /// <summary>A headless run whose own routine has thrown would wait for ever.</summary>
    void QuitIfBroken(LogLine line)
    {
        if (line.IsFailure && Host.Window is NoWindow && line.Text.StartsWith("Routine ", StringComparison.Ordinal)
            && line.Text.Contains($"of '{Name}' failed")) Host.Quit(1);
    }
}
