using System.Collections;
using System.Text;
using Client.App;
using Client.Common;
using Client.Common.Json;
using Client.Data;
using Client.Diagnostics;
using Engine.Frames;
using Engine.Objects;
using Engine.Web;
using Protocol;

namespace Client.Net.Http;

/// <summary>Requests over HTTP: posts for scripts, the player's public address, and packages whose answers carry tables. Main thread only.</summary>
static partial class NetHttp
{
    const double LongestLookUp = 5;                  // seconds

    internal static string s_ip_url = Deployment.Current.Addresses.Ip;

    static readonly List<HttpPackage> m_waiting_list = [];
    static NetHttpHelper? m_netHelper;
    static Callback<int, HttpPackage>? m_receive_call_back;

    public static void Init()
    {
        if (!m_netHelper.IsAlive()) m_netHelper = Manager.Helper.Add<NetHttpHelper>();
    }

    /// <summary>Gets every finished package, with its number.</summary>
    public static void SetPackageReceiveCallback(Callback<int, HttpPackage>? callback) => m_receive_call_back = callback;

    public static bool IsWaiting => m_waiting_list.Count > 0;

    /// <summary>One goes out in each frame.</summary>
    public static void AddPackage(HttpPackage package) => m_waiting_list.Add(package);

    /// <summary>Packages can't be taken back one by one.</summary>
    public static void RemovePackage(int seq) { }

    /// <summary>Also stops the posts and look-ups that are under way.</summary>
    public static void ClearPackage()
    {
        m_waiting_list.Clear();
        m_netHelper?.StopAll();
    }

    /// <summary>The callback gets status and text of the answer; 0 and nothing if none came within so many seconds.</summary>
    public static void AsyncPostRequest(string url, string json, Callback<int, string>? callback, int timeout) =>
        m_netHelper?.StartRoutine(Post(url, json, callback, timeout));

    static IEnumerator Post(string url, string json, Callback<int, string>? callback, int timeout)
    {
        using var request = WebRequest.Post(url, Encoding.UTF8.GetBytes(json), timeout, ("Content-Type", "application/json"));
        yield return request;
        callback?.Invoke(request.Status, request.Text);
    }

    /// <summary>Asks for the player's public address.</summary>
    public static IEnumerator SendUrlReq()
    {
        var start = Clock.RealTime;
        using var request = WebRequest.Get(s_ip_url);
        while (!request.IsDone && Clock.RealTime - start <= LongestLookUp) yield return null;
        if (!request.IsDone) Debuger.LogError($" request get url time out, cost: {Clock.RealTime - start}");
        if (!request.IsDone || request.Error != null) LogFailure(s_ip_url, request);
        else if (new JSONObject(request.Bytes, is_bin: false)["ip"] is { IsString: true } ip) UtilUserData.ip = ip.str;
    }

    /// <summary>Sends the package that has waited longest.</summary>
    public static IEnumerator SendRequest()
    {
        if (!IsWaiting) yield break;
        var package = m_waiting_list[0];
        m_waiting_list.RemoveAt(0);
        var start = Clock.RealTime;
        if (string.IsNullOrEmpty(package.m_url))
        {
            Debuger.LogError("[Net error]: request_url null or empty");
            (package.m_ret_code, package.m_error) = (NetSocketProtocol.NET_ERR, "request url empty.");
        }
        else
        {
            using var request = WebRequest.Get(package.m_url);
            while (!request.IsDone && Clock.RealTime - start <= package.m_time_out) yield return null;
            Finish(package, request, start);
        }
        package.m_time_cost = Clock.RealTime - start;
        NetReq.SetLastNetCost(package.m_time_cost);
        m_receive_call_back?.Invoke(package.m_seq, package);
    }

    static void Finish(HttpPackage package, WebRequest request, double start)
    {
        package.m_is_time_out = !request.IsDone;
        if (package.m_is_time_out) Debuger.LogError($"async request time out, cost: {Clock.RealTime - start}");
        if (package.m_is_time_out || request.Error != null)
        {
            LogFailure(package.m_url, request);
            (package.m_ret_code, package.m_error) = (NetSocketProtocol.NET_ERR, request.Error);
            return;
        }
        package.m_ret_code = ParseData(request.Bytes, package);
        if (package.m_ret_code >= 0) return;
        package.m_error = ((DATA_ERROR)package.m_ret_code).ToString();
        Debuger.LogError("parse http data error:" + package.m_error);
    }

    /// <summary>Without an address of its own, a package has its whole request there.</summary>
    static void LogFailure(string address, WebRequest request) =>
        Debuger.LogError($"{Clock.RealTime}:[Net error]: {RequestLog.Masked(address)} , err= {request.Error} , time_out= {!request.IsDone}");
}
