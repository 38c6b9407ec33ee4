namespace Client.App;

/// What a script's handler answers to a message.
struct LuaReturn(bool handle, bool cut)
{
    /// No other handler of the key is asked.
    public bool m_is_handled = handle;

    /// Nobody else hears the message.
    public bool m_is_cut = cut;

    public object? m_ret;
}
