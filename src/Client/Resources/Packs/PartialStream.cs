/*
 * Shifts and bounds stream calls, so that a byte range in the middle of a larger file reads like a
 * file of its own. The base stream keeps the absolute file position. Position and Seek translate
 * between it and the window by startOffset, and Read and ReadByte compare the translated position
 * with fileLength before they touch the file.
 */
namespace Client.Resources.Packs;

/// <summary>
/// A read-only window on one bundle inside a pack's file. Positions count from the window's start, and reading stops at its end.
/// </summary>
sealed class PartialStream : FileStream
{
    public readonly long startOffset;
    /// <summary>
    /// The window's length in bytes, not that of the file on disk.
    /// </summary>
    public readonly long fileLength;

    /// <summary>For messages.</summary>
    public readonly string assetBundlePath;

    public PartialStream(string path, FileMode mode, FileAccess access, FileShare share, int bufferSize, long startOffset, long fileLength,
        string assetBundlePath)
        : base(path, mode, access, share, bufferSize)
    {
        this.startOffset = startOffset;
        this.fileLength = fileLength;
        this.assetBundlePath = assetBundlePath;
        // The base method is needed here: this class's own Seek adds startOffset again, so a
        // window at 1000 would begin at 2000.
        base.Seek(startOffset, SeekOrigin.Begin);
    }

    public override long Length => fileLength;

    public override long Position
    {
        get => base.Position - startOffset;
        set => Seek(value >= 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), "Non-negative number required"),
            SeekOrigin.Begin);
    }

    public override long Seek(long offset, SeekOrigin origin)
    {
        // For a window at 1000 with length 200, Seek(-50, End) gives target 150, moves the file to
        // 1150 and returns 150. A target beyond the end is accepted, and Read then returns 0.
        var target = offset + origin switch { SeekOrigin.Begin => 0, SeekOrigin.End => fileLength, _ => Position };
        // Checked before the move, because a target of -10 would otherwise land at 990, in the
        // bytes before the window.
        if (target < 0) throw new IOException("PartialStream Seek位置为负数");
        return base.Seek(startOffset + target, SeekOrigin.Begin) - startOffset;
    }

    // In a class derived from FileStream, the reads of spans end up in this method.
    public override int Read(byte[] buffer, int offset, int count) =>
        base.Read(buffer, offset, (int)Math.Min(count, Math.Max(0, fileLength - Position)));

    /// <summary>
    /// -1 marks the end of the stream, as in any Stream.
    /// </summary>
    public override int ReadByte() => Position < fileLength ? base.ReadByte() : -1;

    /// <summary>FileStream's own copy doesn't go through Read.</summary>
    public override void CopyTo(Stream destination, int bufferSize)
    {
        var buffer = new byte[bufferSize];
        int count;
        while ((count = Read(buffer, 0, buffer.Length)) > 0) destination.Write(buffer, 0, count);
    }

    [System.Runtime.Versioning.UnsupportedOSPlatform("macos")]
    public override void Lock(long position, long length) => base.Lock(startOffset + position, length);

    [System.Runtime.Versioning.UnsupportedOSPlatform("macos")]
    public override void Unlock(long position, long length) => base.Unlock(startOffset + position, length);

    public override IAsyncResult BeginRead(byte[] buffer, int offset, int count, AsyncCallback? callback, object? state) => throw Refused();

    public override int EndRead(IAsyncResult asyncResult) => throw Refused();

    public override IAsyncResult BeginWrite(byte[] buffer, int offset, int count, AsyncCallback? callback, object? state) =>
        throw Refused();

    public override void EndWrite(IAsyncResult asyncResult) => throw Refused();

    public override void Write(byte[] buffer, int offset, int count) => throw Refused();

    public override Task WriteAsync(byte[] buffer, int offset, int count, CancellationToken cancellationToken) => throw Refused();

    public override void WriteByte(byte value) => throw Refused();

    public override void SetLength(long value) => throw Refused();

    /// <summary>
    /// Returns the exception instead of throwing it, so that members with a return value can use it
    /// in a throw expression.
    /// </summary>
    static NotImplementedException Refused() => new("禁用此方法");
}
