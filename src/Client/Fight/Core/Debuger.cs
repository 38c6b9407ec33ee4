using System.Globalization;
using Engine;

namespace ZorvGame;

/// <summary>The fight game's tagged log lines.</summary>
static class Debuger
{
    public static void LogError(string tag, string format, params object[] args) =>
        Log.Error("fight", $"[E]{tag}::{string.Format(CultureInfo.InvariantCulture, format, args)}");
}
