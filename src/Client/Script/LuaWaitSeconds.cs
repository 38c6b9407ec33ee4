using Client.App;
using Client.Common;
using Engine.Frames;
using Engine.Lua;

namespace Client.Script;

/// <summary>
/// Lets scripts wait for real seconds or for the end of the frame. When a wait ends, its id is passed to the script function
/// "CheckCoroutine". Scripts must call Init first. Main thread only.
/// </summary>
static class LuaWaitSeconds
{
    const string m_call_func_name = "CheckCoroutine";

    static LuaWaitSecondsHelper? waitforsecondHelper;
    static Action<int>? m_lua_func;
    static List<WaitSecondPair> m_wait_list = [];

    public static void Init(LuaEnv env)
    {
        waitforsecondHelper = Manager.Helper.Add<LuaWaitSecondsHelper>();
        m_wait_list = [];
        using var globals = env.Globals;
        m_lua_func = globals.Get<Action<int>>(m_call_func_name);
    }

    /// <summary>
    /// Starts a wait and returns its id, which is reused once the wait has ended. An interval of 0 waits for the end of the frame.
    /// </summary>
    public static int AddWaitSeconds(float interval)
    {
        if (!(interval > 0)) interval = 0;          // a negative interval would mark the slot as free
        var wait = new WaitSecondPair((float)Clock.RealTime, interval);
        var index = m_wait_list.IndexOf(WaitSecondPair.Free);
        if (index >= 0) m_wait_list[index] = wait;
        else m_wait_list.Add(wait);
        if (interval == 0 && waitforsecondHelper != null) waitforsecondHelper.CheckForEndOfFrame();
        return index >= 0 ? index : m_wait_list.Count - 1;
    }

    public static void RemoveWait(int index)
    {
        if (index < m_wait_list.Count) m_wait_list[index] = WaitSecondPair.Free;
    }

    /// <summary>
    /// Ends the waits that are due. The callback may add waits, which reuse a freed slot or are checked later in the same loop.
    /// </summary>
    public static void CheckWait()
    {
        if (m_lua_func == null) return;
        for (var i = 0; i < m_wait_list.Count; i++)
        {
            var wait = m_wait_list[i];
            if (wait.m_interval == WaitSecondPair.INVALID_INTERVAL || wait.m_interval >= (float)Clock.RealTime - wait.m_add_time) continue;
            RemoveWait(i);
            m_lua_func.CallAll(i);
        }
    }
}
