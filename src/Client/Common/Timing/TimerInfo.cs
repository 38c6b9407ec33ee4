using System.Collections;

namespace Client.Common.Timing;

/// <summary>Calls back once when the server clock has reached a second. The guard may put it off.</summary>
sealed class TimerInfo(long run_time, Action<Hashtable>? call_back, long timer_type = TimerInfo.NoType, Func<TimerInfo, bool>? check_can_request = null)
{
    /// <summary>Any number of these can be pending; of every other type, one.</summary>
    public const long NoType = -1;

    public long m_run_time = run_time;
    public long m_type = timer_type;
    public Action<Hashtable>? m_call_back = call_back;
    public Func<TimerInfo, bool>? m_check_can_request = check_can_request;

    /// <summary>What the callback gets.</summary>
    public readonly Hashtable m_param = [];

    public void AddParam(object k, object? v) => m_param[k] = v;
}
