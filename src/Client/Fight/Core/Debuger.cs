using System.Globalization;
using Engine;

namespace ZorvGame;

/// The fight game's tagged log lines.
static class Debuger
{
    public static void LogError(string tag, string format, params object[] args) =>
        Log.Error("fight", $"[E]{tag}::{string.Format(CultureInfo.InvariantCulture, format, args)}");
}
