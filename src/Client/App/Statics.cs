namespace Client.App;

/// <summary>
/// Puts all static state of the client back as it is in a new process, so that one process can run many clients, as tests do.
/// A reload doesn't use it. Each subsystem has one line here.
/// </summary>
static class Statics
{
    public static void Reset()
    {
    }
}
