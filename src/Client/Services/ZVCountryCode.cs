namespace Client.Services;

static class ZVCountryCode
{
    /// <summary>Phones know it; a desktop doesn't.</summary>
    public static string? GetCountryCode() => null;
}
