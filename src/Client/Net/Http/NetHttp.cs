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

/// <summary>HTTP requests: posts for scripts, the public IP lookup, and packages whose responses carry tables. Main thread only.</summary>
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

    /// <summary>Sets the callback that receives each finished package and its sequence number.</summary>
    public static void SetPackageReceiveCallback(Callback<int, HttpPackage>? callback) => m_receive_call_back = callback;

    public static bool IsWaiting => m_waiting_list.Count > 0;

    /// <summary>Queues a package. One package is sent each frame.</summary>
    public static void AddPackage(HttpPackage package) => m_waiting_list.Add(package);

    /// <summary>Does nothing: single packages can't be cancelled.</summary>
    public static void RemovePackage(int seq) { }

    /// <summary>Drops the queued packages, and stops the posts and IP lookups in progress.</summary>
    public static void ClearPackage()
    {
        m_waiting_list.Clear();
        m_netHelper?.StopAll();
    }

    /// <summary>Posts JSON. The callback gets the response's status and text, or 0 and "" if none came within timeout seconds.</summary>
    public static void AsyncPostRequest(string url, string json, Callback<int, string>? callback, int timeout) =>
        m_netHelper?.StartRoutine(Post(url, json, callback, timeout));

    static IEnumerator Post(string url, string json, Callback<int, string>? callback, int timeout)
    {
        using var request = WebRequest.Post(url, Encoding.UTF8.GetBytes(json), timeout, ("Content-Type", "application/json"));
        yield return request;
        callback?.Invoke(request.Status, request.Text);
    }

    /// <summary>Looks up the player's public IP address.</summary>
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
            package.m_ret_code = NetSocketProtocol.NET_ERR;
            package.m_error = "request url empty.";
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
            package.m_ret_code = NetSocketProtocol.NET_ERR;
            package.m_error = request.Error;
            return;
        }
        package.m_ret_code = ParseData(request.Bytes, package);
        if (package.m_ret_code >= 0) return;
        package.m_error = ((DATA_ERROR)package.m_ret_code).ToString();
        Debuger.LogError("parse http data error:" + package.m_error);
    }

    /// <summary>
    /// Logs a failed request. The address is masked, because a package without a URL has its whole request JSON in that field.
    /// </summary>
    static void LogFailure(string address, WebRequest request) =>
        Debuger.LogError($"{Clock.RealTime}:[Net error]: {Secrets.Masked(address)} , err= {request.Error} , time_out= {!request.IsDone}");
}
