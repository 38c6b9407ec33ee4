using System.Collections;

namespace Client.Common.Timing;

/// <summary>A timer that calls back once when the server clock reaches run_time (seconds). check_can_request can postpone it.</summary>
sealed class TimerInfo(long run_time, Action<Hashtable>? call_back, long timer_type = TimerInfo.NoType,
    Func<TimerInfo, bool>? check_can_request = null)
{
    /// <summary>The type of timers that don't replace each other. Only one timer of any other type can be pending.</summary>
    public const long NoType = -1;

    public long m_run_time = run_time;
    public long m_type = timer_type;
    public Action<Hashtable>? m_call_back = call_back;
    public Func<TimerInfo, bool>? m_check_can_request = check_can_request;

    /// <summary>The argument passed to the callback.</summary>
    public Hashtable m_param = [];

    public void AddParam(object k, object? v) => m_param[k] = v;
}
