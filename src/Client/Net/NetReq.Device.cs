/*
 * Collects facts about the device, the build and the store into one JSON object, staticParamJson.
 * Init builds it through InitStaticParamJson, and both ToCommonHeaderJson and ToJson merge it into
 * the header they make. UpdateStaticParamJson adds later values to the same object, so it has an
 * effect only after Init.
 */
using System.Globalization;
using Client.App;
using Client.Common;
using Client.Common.Json;
using Client.Services;
using Engine;
using Engine.Devices;

namespace Client.Net;

/// <summary>The device and build information that is sent to the server.</summary>
partial class NetReq
{
    /// <summary>
    /// Null until the first Init. UnInit leaves it in place; the next Init replaces it, which drops
    /// values set by UpdateStaticParamJson.
    /// </summary>
    static JSONObject? staticParamJson;

    static void InitStaticParamJson()
    {
        var json = new JSONObject(JSONObject.Type.OBJECT);
        // The invariant culture keeps the decimal point: 2 becomes 2.0, even where the device's
        // locale would give 2,0.
        json.AddField("vs", JSONObject.StringJson(Const.CLIENT_VERSION.ToString("0.0", CultureInfo.InvariantCulture)));
        json.AddField("sy", Util.GetOS());
        json.AddField("dt", Util.GetDevice());
        json.AddField("gpu", Util.GetGPU());
        json.AddField("cpu", Util.GetCPU());
        json.AddField("cangpuinstance", Util.CheckGpuInstance());
        json.AddField("canhsr", Util.CheckHSR());
        json.AddField("apiversion", Util.CheckAPIVersion());
        json.AddField("did", Util.GetDeviceId());
        json.AddField("sys_did", DeviceFacts.Id);
        json.AddField("pid", Const.APP_ID);
        json.AddField("rpid", Const.APP_STORE_ID);
        json.AddField("idfa", Util.GetAdvertiseId());
        json.AddField("real_idfa", Util.GetRealAdvertiseId());
        json.AddField("platform", Util.GetPlatform());
        json.AddField("store", Util.GetStore());
        json.AddField("bundle_id", Host.Identifier);
        json.AddField("lang", ConfigUtil.GetIntField(ConfigType.LanguageId));
        json.AddField("reppqno", Const.MAIL_NUM_PER_PAGE);
        json.AddField("syslang", DeviceFacts.Language);
        json.AddField("ad_version", JSONObject.StringJson(Host.Version));
        json.AddField("country_code", ZVCountryCode.GetCountryCode() ?? "null");
        json.AddField("build_time", (double)Const.BUILD_VERSION_TIME);
        // The parts are unnamed, so their order carries the meaning: a screen 1080 high and 1920
        // wide gives 1080x1920 first.
        json.AddField("android_params",
            $"{Screen.Height}x{Screen.Width}_{DeviceFacts.GraphicsMemory}_{DeviceFacts.ProcessorCount}_"
                + $"{DeviceFacts.SystemMemory}_{DeviceFacts.ProcessorFrequency}");
        // Assigned last, so an exception above cannot leave a half-filled object here.
        staticParamJson = json;
    }

    /// <summary>Sets a device parameter that becomes known only after start-up.</summary>
    public static void UpdateStaticParamJson(string key, string? value) => staticParamJson?.AddField(key, value);
}
