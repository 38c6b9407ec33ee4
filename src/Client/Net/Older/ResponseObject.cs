namespace Client.Net.Older;

/// <summary>The buffers of one connection, which cut its byte stream into frames.</summary>
sealed class ResponseObject
{
    const int m_socket_buffer_size = 102_400;

    readonly NetPacket m_pkg_buffer = new();

    /// <summary>The buffer to read into.</summary>
    public byte[] m_socket_buffer { get; } = new byte[m_socket_buffer_size];

    /// <summary>
    /// Takes the bytes of one read and hands on each frame that they complete. Returns false at a frame of impossible length.
    /// </summary>
    /// <param name="take">Gets a buffer that begins with the frame and is valid only during the call.</param>
    public bool Process(int count, Action<byte[]> take)
    {
        for (var at = 0; at < count;)
        {
            if (!m_pkg_buffer.Recv(m_socket_buffer, at, count - at, out var used)) return false;
            at += used;
            if (!m_pkg_buffer.IsRecvComplete()) continue;
            take(m_pkg_buffer.DataBuffer);
            m_pkg_buffer.Reset();
        }
        return true;
    }
}
