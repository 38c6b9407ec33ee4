using Engine.Devices;

namespace Client.Services;

static class ZVCountryCode
{
    /// <summary>The region of the system's language, such as "AT"; null if the language names none.</summary>
    public static string? GetCountryCode() => DeviceFacts.Region;
}
