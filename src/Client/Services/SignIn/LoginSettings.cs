using Client.Services.Outside;

namespace ZVLoginService;

static class LoginSettings
{
    /// <summary>The product's OAuth client id. That provider doesn't start without it.</summary>
    public static string? GoogleWebClientId = OutsideServices.Settings.GoogleWebClientId;
}
