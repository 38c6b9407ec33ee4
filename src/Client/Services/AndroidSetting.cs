using Client.App;
using Client.Common.Json;
using Client.Script;
using Engine;

namespace Client.Services;

/// <summary>
/// The advertising id, which the game server takes as the device id. A desktop has no store services, so the engine's device id stands in.
/// </summary>
static class AndroidSetting
{
    static string idfa = "";

    /// <summary>A GUID with its dashes. It is kept enciphered in the settings, and the stored one wins.</summary>
    public static string GetIdfa()
    {
        if (idfa == "") idfa = ReadStored();
        if (idfa != "") return idfa;
        idfa = ZorvUDID.GetAndroidIDToUUID();
        if (ConfigUtil.IsLoaded) ConfigUtil.ModifyField(ConfigType.PU, JSONObject.StringJson(ZVUtil.EncryptString(idfa)));
        return idfa;
    }

    public static bool IsGooglePlayServiceEnabled() => false;

    /// <summary>Always empty: the id is a resource of an Android package.</summary>
    public static string GetGoogleAppId() => "";

    /// <summary>Empty if no id is stored, or if it is damaged.</summary>
    static string ReadStored()
    {
        try
        {
            return ZVUtil.DecryptString(ConfigUtil.GetStringField(ConfigType.PU)) ?? "";
        }
        catch (Exception e) when (e is FormatException or InvalidDataException)
        {
            Log.Warning("device", "The advertising id in config.json is damaged: the device id replaces it");
            return "";
        }
    }
}
