using NVorbis.Contracts;
using NVorbis.Ogg;
using IPacketProvider = NVorbis.Contracts.IPacketProvider;
using StreamDecoder = NVorbis.StreamDecoder;

namespace Engine.Sounds;

/// <summary>Reads Ogg Vorbis. The reader holds only managed memory, so nobody has to dispose of it.</summary>
sealed class VorbisDecoder : SoundDecoder
{
    readonly StreamDecoder _reader;
    readonly Packets _packets;

    /// <summary>What is left of the sound's beginning, which is read ahead; null until then.</summary>
    Memory<float>? _beginning;

    public VorbisDecoder(byte[] file)
    {
        var container = new ContainerReader(new MemoryStream(file), true);
        Packets? packets = null;
        container.NewStreamCallback = found =>
        {
            packets ??= new Packets(found, file.Length);
            return true;
        };
        if (!container.TryInit() || packets == null) throw new FormatException("It is no Ogg file");
        _reader = new StreamDecoder(packets) { ClipSamples = true };
        packets.IsHeaderRead = true;
        _packets = packets;
    }

    public override int Rate => _reader.SampleRate;
    public override int Channels => _reader.Channels;
    public override double Length => _reader.TotalTime.TotalSeconds;

    long FramesLeft => _reader.TotalSamples - _reader.SamplePosition;

    public override int Read(Span<float> samples)
    {
        var beginning = _beginning ?? ReadBeginning();
        var ready = Math.Min(samples.Length / Channels * Channels, beginning.Length);
        _beginning = beginning[ready..];
        if (ready == 0) return ReadOn(samples);
        beginning.Span[..ready].CopyTo(samples);
        return ready;
    }

    /// <summary>
    /// Reads until the file tells a place, which is at the end of its first page, and drops what lies before the start. Whoever cuts off a
    /// sound's start without encoding it anew leaves the rest of a page there.
    /// </summary>
    float[] ReadBeginning()
    {
        var read = new List<float>();
        Span<float> part = stackalloc float[1024];
        while (!_packets.HaveToldPlace && ReadOn(part) is > 0 and var count) read.AddRange(part[..count]);
        var early = (int)Math.Max(0, read.Count / Channels - _reader.SamplePosition);
        return [.. read[(early * Channels)..]];
    }

    int ReadOn(Span<float> samples)
    {
        var count = (int)Math.Min(samples.Length / Channels, FramesLeft) * Channels;
        return count > 0 ? _reader.Read(samples, 0, count) : 0;
    }

    public override void Seek(double seconds)
    {
        _beginning = Memory<float>.Empty;
        var frame = Math.Min((long)(seconds * Rate), _reader.TotalSamples);
        var start = frame;
        while (!TrySeek(start)) start = Math.Max(0, start - Rate / 2);
        Span<float> skipped = stackalloc float[1024];
        while (_reader.SamplePosition < frame)
        {
            var count = (int)Math.Min(skipped.Length / Channels, frame - _reader.SamplePosition);
            if (Read(skipped[..(count * Channels)]) == 0) return;
        }
    }

    /// <summary>
    /// The library finds no place in the last page of some files, nor before the first page if the start was cut off. So Seek reads on from
    /// an earlier place.
    /// </summary>
    bool TrySeek(long frame)
    {
        try
        {
            _reader.SeekTo(frame, SeekOrigin.Begin);
            return true;
        }
        catch (Exception e) when (frame > 0 && e is InvalidDataException or InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>The file's packets, each behind the same Packet, since the library reads one after the other.</summary>
    sealed class Packets(IPacketProvider source, int fileLength) : IPacketProvider
    {
        readonly Packet _current = new(fileLength);

        public bool IsHeaderRead { get; set; }

        /// <summary>Whether the library knows by now which place in the sound it reads.</summary>
        public bool HaveToldPlace { get; private set; }

        public bool CanSeek => source.CanSeek;
        public int StreamSerial => source.StreamSerial;

        public IPacket? GetNextPacket()
        {
            var next = _current.Show(source.GetNextPacket(), !IsHeaderRead);
            HaveToldPlace |= IsHeaderRead && next?.GranulePosition != null;
            return next;
        }

        public IPacket? PeekNextPacket() => _current.Show(source.PeekNextPacket(), !IsHeaderRead);
        public long SeekTo(long place, int preRoll, GetPacketGranuleCount count) => source.SeekTo(place, preRoll, count);
        public long GetGranuleCount() => source.GetGranuleCount();
    }

    /// <summary>
    /// Keeps from the library what it trusts too much. A few crafted bytes in the header could make it take all memory, or read on for ever
    /// behind the header's end. If the last packet tells another length than the sound has, the library never stops cutting the end. So it
    /// doesn't learn that length, and Read cuts. It does learn where the other packets lie, as the first one of a sound whose start was cut
    /// off isn't at 0.
    /// </summary>
    sealed class Packet(int fileLength) : IPacket
    {
        const int Comments = 3;                     // the first byte of the packet with the comments
        const ulong BookMark = 0x564342;            // stands before each code book
        const ulong MostValues = 1 << 22;           // in all code books; encoders need less than a tenth

        IPacket _packet = null!;
        bool _isHeader;
        ulong? _kind;
        ulong _dimensions, _values;

        public bool IsResync => _packet.IsResync;
        public bool IsShort => _packet.IsShort;
        public long? GranulePosition => _packet.IsEndOfStream ? null : _packet.GranulePosition;
        public bool IsEndOfStream => false;
        public int BitsRead => _packet.BitsRead;
        public int BitsRemaining => _packet.BitsRemaining;
        public int ContainerOverheadBits => _packet.ContainerOverheadBits;

        public Packet? Show(IPacket? packet, bool isHeader)
        {
            if (packet == null) return null;
            _packet = packet;
            _isHeader = isHeader;
            _kind = null;
            _values = 0;
            return this;
        }

        public ulong ReadBits(int count)
        {
            var bits = _packet.ReadBits(count);
            return _isHeader && IsDamaged(bits, count) ? throw new FormatException("Its header is damaged") : bits;
        }

        public ulong TryPeekBits(int count, out int bitsRead) => _packet.TryPeekBits(count, out bitsRead);
        public void SkipBits(int count) => _packet.SkipBits(count);
        public void Done() => _packet.Done();
        public void Reset() => _packet.Reset();

        /// <summary>
        /// The comments' numbers are lengths and counts of what follows. In code books, 16 bits and then 24 tell the size.
        /// </summary>
        bool IsDamaged(ulong bits, int count)
        {
            _kind ??= bits;
            if (count == 16) _dimensions = bits;
            if (count == 24 && bits != BookMark) _values += bits * _dimensions;
            return _packet.IsShort || _values > MostValues || _kind == Comments && count == 32 && bits > (ulong)fileLength;
        }
    }
}
