namespace Client.Diagnostics.Crashes;

/// <summary>
/// A crash-reporting service. Each report carries the user, the keys and the last breadcrumbs that the service was given before.
/// </summary>
interface ICrashService
{
    void SetUserId(string userId);
    void SetCustomKey(string key, string value);
    void Log(string breadcrumb);

    /// <summary>Reports an exception that the program has survived.</summary>
    void LogException(Exception error);

    /// <summary>From now on, an exception that ends the program is reported too.</summary>
    void ReportUncaughtAsFatal();
}
