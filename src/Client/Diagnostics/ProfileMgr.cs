using Engine;
using Engine.Devices;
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

    /// <summary>Set while a battle's loading panel shows.</summary>
    public bool isPause;

    public static ProfileMgr GetInstance() => s_instance;

    /// <summary>Records a request's delay, in milliseconds.</summary>
    public void AddProtoData(string name, double delay, bool isTimeOut) { }

    public void RecordNetMsgInfo(int type, string msgType, long msgLength) { }

    public void SetLoadStartTime() => _loadStartTime = Clock.RealTime;

    public void SetLoadEndTime() => Log.Info("start", $"The start took {Clock.RealTime - _loadStartTime:0.00} s");

    /// <summary>The process's resident memory. Too slow for every frame.</summary>
    public int GetMemKB() => (int)(MemoryUse.Resident / 1024);

    public void UpdateTime(float deltaTime) { }

    public void OnApplicationPause(bool pause) { }

    public void OnReload() { }
}
