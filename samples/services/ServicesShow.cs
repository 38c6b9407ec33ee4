using System.Collections;
using Advertisement;
using Client.Data;
using Client.Script;
using Client.Services.Outside;
using Engine;
using Engine.Drawing;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Meshes;
using Launcher.Services;

namespace Samples;

/// <summary>
/// Starts the real client in the GDPR region, and then a script that calls every service. A headless run tries each call with each outcome.
/// </summary>
sealed class ServicesShow : WindowShow
{
    bool _hasLeaked;

    // ---- what the script can do beyond the game's own classes

    public static bool SetOutcome(string line) => StandIns.Set(line);

    public static string OutcomeOf(string service) => StandIns.Find(service)!.Forced?.ToString().ToLowerInvariant() ?? "ask";

    public static int CallCount => StandIns.Calls.Count;

    public static string LastCalls(int count) =>
        string.Join('\n', StandIns.Calls.TakeLast(count).Select(static call => call.Length > 44 ? call[..43] + "…" : call));

    public static IVideoAdvertisementGenerator NewGenerator(bool isSingleton) =>
        StandIns.Video.NewGenerator(isSingleton ? "singleton" : "plain", isSingleton);

    public static void OpenLink(string address) => LinkSource.Open(address);

    public static void ShowPicture(Transform place, Texture picture)
    {
        var image = place.Get<RawImage>()!;
        image.Texture = picture;
        image.Color = Color.White;
    }

    protected override void Hear(string key)
    {
        if (key != "system:game_load") return;
        StandIns.Ads.ReportsGdpr = true;
        StandIns.AskForAll();
        if (IsHeadless) StandIns.Consent.Forced ??= Outcome.Succeed;
        StartRoutine(Play());
    }

    protected override void TellLog(LogLine line)
    {
        base.TellLog(line);
        _hasLeaked |= line.Text.Contains(StandIn.Mark + "secret") || line.Text.Contains("@example.org");
    }

    protected override IEnumerator Play()
    {
        yield return Wait.Until(() => BinDatabase.LoginOver);
        ServicesShowClasses.AddTo(LuaManager.GameLua!);
        LuaManager.GetLuaFunction("OpenServices")!.Call();
        if (!IsHeadless) yield break;

        // The script's check is a coroutine: it gives nothing until its end, and then the number of wrong answers.
        object?[] result;
        while ((result = LuaManager.GetLuaFunction("CheckServices")!.Call()).Length == 0) yield return null;
        Check(result is [0], "every answer was right");
        Check(!_hasLeaked, "no log line holds a token or an e-mail address");
        Sample.End();
    }
}

[LuaClasses(typeof(ServicesShow), Only = "SetOutcome OutcomeOf CallCount LastCalls NewGenerator OpenLink ShowPicture")]
static partial class ServicesShowClasses;
