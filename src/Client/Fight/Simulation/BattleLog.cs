using Engine;

namespace ZorvGame;

/// <summary>The battle logic's untagged log lines.</summary>
static class BattleLog
{
    const string Channel = "battle";

    public static void Info(string text) => Log.Info(Channel, text);

    public static void Warning(string text) => Log.Warning(Channel, text);

    public static void RoutineWarning(string text) => Log.RoutineWarning(Channel, text);

    public static void Error(string text) => Log.Error(Channel, text);
}
