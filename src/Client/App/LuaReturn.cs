namespace Client.App;

/// <summary>The result of a script's message handler.</summary>
struct LuaReturn(bool handle, bool cut)
{
    /// <summary>True skips the remaining script handlers of this key.</summary>
    public bool m_is_handled = handle;

    /// <summary>True cuts the message: compiled listeners and the plugin don't receive it.</summary>
    public bool m_is_cut = cut;

    public object? m_ret;
}
