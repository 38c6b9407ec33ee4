namespace Client.Services;

static class ZVCountryCode
{
    /// <summary>Always null: only phones know their country code.</summary>
    public static string? GetCountryCode() => null;
}
