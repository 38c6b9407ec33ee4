namespace Client.Services;

/// The analytics service: a desktop has none.
static class FirebaseUtil
{
    /// Its id for this installation.
    public static string FirebaseId { get; private set; } = "";
}
