namespace Client.App;

static class Const
{
    /// Errors that were caught and turned into a result also go to the crash reporter.
    public static bool THROW_CATCHED_EXCEPTION { get; set; }
}
