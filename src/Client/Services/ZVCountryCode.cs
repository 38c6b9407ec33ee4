namespace Client.Services;

static class ZVCountryCode
{
    /// Phones know it; a desktop doesn't.
    public static string? GetCountryCode() => null;
}
