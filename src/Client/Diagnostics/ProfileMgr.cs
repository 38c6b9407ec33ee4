using Engine;
using Engine.Frames;

namespace Client.Diagnostics;

/// <summary>Statistics of requests and tables. Not gathered yet.</summary>
sealed class ProfileMgr
{
    public const int e_NetMsgType_ReceivePkg = 0;

    static readonly ProfileMgr s_instance = new();

    double _loadStartTime;

    /// <summary>Set when an asset is requested from the server.</summary>
    public bool isDownloadRes;

    public static ProfileMgr GetInstance() => s_instance;

    /// <summary>Records a request's delay, in milliseconds.</summary>
    public void AddProtoData(string name, double delay, bool isTimeOut) { }

    public void RecordNetMsgInfo(int type, string msgType, long msgLength) { }

    public void SetLoadStartTime() => _loadStartTime = Clock.RealTime;

    public void SetLoadEndTime() => Log.Info("start", $"The start took {Clock.RealTime - _loadStartTime:0.00} s");
}
