namespace Client.Diagnostics.Statistics;

enum MonitorLogType
{
    NetRspSpd = 100,
    ConnectErr = 101,
    ReqTimedOut = 102,
    FPS = 103,
    NetTrack = 104,
}
