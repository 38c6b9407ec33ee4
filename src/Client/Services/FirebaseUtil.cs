namespace Client.Services;

/// <summary>The analytics service: a desktop has none.</summary>
static class FirebaseUtil
{
    /// <summary>Its id for this installation.</summary>
    public static string FirebaseId { get; private set; } = "";
}
