using System.Buffers.Binary;
using System.Net.Sockets;
using System.Threading.Channels;

namespace DevServer.Game;

/// <summary>One client's socket. A dedicated task writes the queued frames in order.</summary>
sealed class Connection(Socket socket)
{
    const int ShortestFrame = 43, LongestFrame = 1_048_576;

    /// <summary>A client that asks without reading its answers is disconnected when so many bytes wait for it.</summary>
    const int LongestBacklog = 64 << 20;

    readonly Channel<byte[]> _outgoing = Channel.CreateUnbounded<byte[]>();
    long _backlog;

    public HeaderBook CommonHeader { get; } = new();
    public HeaderBook ExtraInfo { get; } = new();

    /// <summary>The key of the version of each table that the client has.</summary>
    public Dictionary<string, byte[]> Tables { get; } = [];

    /// <summary>The player who sent the last request.</summary>
    public Player? Player { get; set; }

    /// <summary>Whether the server has ended the connection. Requests that still arrive on it are lost, like their answers.</summary>
    public bool IsClosed { get; private set; }

    public bool IsOverrun => Interlocked.Read(ref _backlog) > LongestBacklog;

    public void Send(byte[] frame)
    {
        if (!_outgoing.Writer.TryWrite(frame)) return;
        if (Interlocked.Add(ref _backlog, frame.Length) > LongestBacklog) socket.Dispose();
    }

    /// <summary>Closes the socket once the queued frames have been written.</summary>
    public void Close()
    {
        IsClosed = true;
        _outgoing.Writer.TryComplete();
    }

    public async Task Write()
    {
        try
        {
            socket.NoDelay = true;
            await foreach (var frame in _outgoing.Reader.ReadAllAsync().ConfigureAwait(false))
            {
                for (var sent = 0; sent < frame.Length;)
                    sent += await socket.SendAsync(frame.AsMemory(sent)).ConfigureAwait(false);
                Interlocked.Add(ref _backlog, -frame.Length);
            }
            socket.Shutdown(SocketShutdown.Both);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The client has disconnected, or was disconnected.
        }
        finally
        {
            socket.Dispose();
        }
    }

    /// <summary>
    /// Reads the next request frame. Returns null after a disconnect, and throws InvalidDataException for an invalid length.
    /// </summary>
    public async Task<byte[]?> Read()
    {
        var length = new byte[4];
        if (!await Fill(length, 0).ConfigureAwait(false)) return null;
        var count = BinaryPrimitives.ReadInt32BigEndian(length);
        if (count is < ShortestFrame or > LongestFrame)
            throw new InvalidDataException($"A request frame has a wrong frame length: {count}.");
        var frame = new byte[count];
        length.CopyTo(frame, 0);
        return await Fill(frame, 4).ConfigureAwait(false) ? frame : null;
    }

    async Task<bool> Fill(byte[] buffer, int at)
    {
        try
        {
            while (at < buffer.Length)
            {
                var read = await socket.ReceiveAsync(buffer.AsMemory(at)).ConfigureAwait(false);
                if (read == 0) return false;
                at += read;
            }
            return true;
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            return false;
        }
    }
}
