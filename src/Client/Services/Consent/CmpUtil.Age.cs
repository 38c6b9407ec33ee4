using Client.App;
using Client.Common.Json;
using Client.Services.Outside;
using Engine;
using ZV.Tcf;

namespace Client.Services.Consent;

// How old the consent is. All times are UTC.
static partial class CmpUtil
{
    internal const string PREF_KEY_TC_STRING = "IABTCF_TCString";

    static readonly TimeSpan EXPIRE_TIME = TimeSpan.FromDays(379), s_assumedAge = TimeSpan.FromDays(60);

    static DateTime Now => OutsideServices.Clock.GetUtcNow().UtcDateTime;

    public static bool IsConsentExpired()
    {
        var last = GetLastShowCmpTime();
        if (Now - last < EXPIRE_TIME) return false;
        CmpLog(FormattableString.Invariant($"Consent Expired! last consent updateTime = {last}"));
        return true;
    }

    /// <summary>Without a stored time, the consent counts as 60 days old from now on.</summary>
    internal static DateTime GetLastShowCmpTime()
    {
        if (ConfigUtil.GetLongField(ConfigType.LastShowCmpTime) <= 0) Store(Now - s_assumedAge);
        return UnixMsToDateTime(Math.Min(ConfigUtil.GetLongField(ConfigType.LastShowCmpTime), DateTimeToUnixMs(DateTime.MaxValue)));
    }

    internal static void SaveLastShowCmpTime() => Store(Now);

    internal static long DateTimeToUnixMs(DateTime time) => (time - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;

    internal static DateTime UnixMsToDateTime(long milliseconds) =>
        DateTime.UnixEpoch.AddTicks(milliseconds * TimeSpan.TicksPerMillisecond);

    /// <summary>The consent string that the service has stored; empty if there is none.</summary>
    public static string GetNativeTcString() => Preferences.GetText(PREF_KEY_TC_STRING);

    internal static bool GetConsentLastUpdatedTime(out DateTime time)
    {
        var stored = GetNativeTcString();
        CmpLog("Get TCString = " + stored);
        return GetConsentLastUpdatedTime(stored, out time);
    }

    /// <summary>Reads from a consent string when it was last changed. An empty or damaged one gives false and the year 1970.</summary>
    internal static bool GetConsentLastUpdatedTime(string? tcString, out DateTime time)
    {
        time = DateTime.UnixEpoch;
        if (string.IsNullOrEmpty(tcString)) return false;
        try
        {
            var bits = new ConsentBitReader(BriefBase64Converter.Decode(tcString.Split('.')[0]));
            ReadConsentVersion(bits);
            ReadEpoch(bits, 36);            // when the string was created
            var updated = ReadEpoch(bits, 36);
            time = bits.IsPastEnd ? throw new FormatException("The consent string is too short") : updated;
            return true;
        }
        catch (FormatException e)
        {
            CmpLog($"GetConsentLastUpdatedTime Error: {e.Message}");
            return false;
        }
    }

    static int ReadConsentVersion(ConsentBitReader bits) => bits.ReadInt(6);

    /// <summary>Reads a time that is given in tenths of a second.</summary>
    static DateTime ReadEpoch(ConsentBitReader bits, int length) => UnixMsToDateTime(bits.ReadLong(length) * 100);

    static void Store(DateTime time) => ConfigUtil.ModifyField(ConfigType.LastShowCmpTime, new JSONObject(DateTimeToUnixMs(time)));
}
