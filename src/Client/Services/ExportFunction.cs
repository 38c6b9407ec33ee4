using Client.Common;
using Engine;

namespace Client.Services;

/// <summary>The native functions of iOS. Client and scripts call them on every system, and here most of them do nothing.</summary>
static class ExportFunction
{
    /// <summary>Never called here. It would get whether the update worked, and an error text.</summary>
    internal static Callback<bool, string>? _skAdUpdateConversionValueCallback;

    public static string GetUniqDeviceId() => "";

    public static void SetUniqDeviceId(string deviceId) { }

    public static bool HasUniqDeviceId() => false;

    public static string GetIdfa() => "";

    /// <summary>Does nothing: only iOS caches an id here.</summary>
    public static void CleanCacheIdfa() { }

    public static string AdvertiseId() => AndroidSetting.GetIdfa();

    /// <summary>The version of iOS; 0 on all other systems.</summary>
    public static float GetOSVersion() => 0;

    public static void SkAdUpdateConversionValue(int conversionValue, Callback<bool, string>? callback) =>
        _skAdUpdateConversionValueCallback = callback;

    public static void OpenUrl(string url) { }

    public static void SafeExit() => Host.Quit();
}
