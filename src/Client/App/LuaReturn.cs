namespace Client.App;

/// <summary>What a script's handler answers to a message.</summary>
struct LuaReturn(bool handle, bool cut)
{
    /// <summary>No other handler of the key is asked.</summary>
    public bool m_is_handled = handle;

    /// <summary>Nobody else hears the message.</summary>
    public bool m_is_cut = cut;

    public object? m_ret;
}
