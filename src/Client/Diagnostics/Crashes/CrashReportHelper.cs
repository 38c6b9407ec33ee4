using Engine.Frames;
using Engine.Objects;

namespace Client.Diagnostics.Crashes;

sealed class CrashReportHelper : Behaviour
{
    protected override void Step()
    {
        if (Clock.Frame % 30 == 0) CrashReportManager.ReportException();
    }
}
