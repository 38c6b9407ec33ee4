using Client.App;
using Engine;
using log4net.Appender;
using log4net.Core;

namespace Client.Diagnostics.Reports;

/// <summary>Shows the logging library's events in the program's own log, except in release builds.</summary>
sealed class EngineConsoleAppender : AppenderSkeleton
{
    protected override void Append(LoggingEvent loggingEvent)
    {
        if (!Const.IS_RELEASE) Log.Info("report", RenderLoggingEvent(loggingEvent));
    }
}
