namespace Client.Services;

/// <summary>Stand-in for the analytics service, which doesn't exist on desktops.</summary>
static class FirebaseUtil
{
    /// <summary>The analytics service's id for this installation.</summary>
    public static string FirebaseId { get; private set; } = "";
}
