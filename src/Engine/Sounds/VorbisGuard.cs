using NVorbis.Contracts;

namespace Engine.Sounds;

/// <summary>
/// Stands between an Ogg file and the library that decodes it, and keeps from it what it trusts too much in a damaged file. A few crafted
/// bytes in the header could make it take all memory, or read on for ever behind the header's end.
/// </summary>
sealed class VorbisGuard(IPacketProvider source, int fileLength) : IPacketProvider
{
    /// <summary>All packets are shown as this one, since the library reads one after the other.</summary>
    readonly GuardedPacket _current = new(fileLength);

    /// <summary>Set it when the library has read the header. What follows is checked no longer.</summary>
    public bool IsHeaderRead { get; set; }

    /// <summary>Whether the library knows by now which place in the sound it reads.</summary>
    public bool HasToldPlace { get; private set; }

    public bool CanSeek => source.CanSeek;
    public int StreamSerial => source.StreamSerial;

    public IPacket? GetNextPacket()
    {
        var next = _current.Show(source.GetNextPacket(), !IsHeaderRead);
        HasToldPlace |= IsHeaderRead && next?.GranulePosition != null;
        return next;
    }

    public IPacket? PeekNextPacket() => _current.Show(source.PeekNextPacket(), !IsHeaderRead);
    public long SeekTo(long place, int preRoll, GetPacketGranuleCount count) => source.SeekTo(place, preRoll, count);
    public long GetGranuleCount() => source.GetGranuleCount();

    sealed class GuardedPacket(int fileLength) : IPacket
    {
        /// <summary>How many bits the library reads at once for each of these numbers. It tells us nothing else about them.</summary>
        const int LengthBits = 32, DimensionsBits = 16, EntriesBits = 24;

        /// <summary>The first byte of the packet with the comments.</summary>
        const int Comments = 3;

        /// <summary>Stands before each code book, and has as many bits as the number of its entries.</summary>
        const ulong BookMark = 0x564342;

        /// <summary>In all code books together. Encoders need less than a tenth.</summary>
        const ulong MostValues = 1 << 22;

        IPacket _packet = null!;
        bool _isHeader;
        ulong? _kind;
        ulong _dimensions, _values;

        public bool IsResync => _packet.IsResync;
        public bool IsShort => _packet.IsShort;

        /// <summary>
        /// The sound's place at this packet's end, which some packets tell. That of the last one is the sound's length. If it is wrong, the
        /// library never stops cutting the end, so it doesn't learn it, and VorbisDecoder cuts.
        /// </summary>
        public long? GranulePosition => _packet.IsEndOfStream ? null : _packet.GranulePosition;

        public bool IsEndOfStream => false;
        public int BitsRead => _packet.BitsRead;
        public int BitsRemaining => _packet.BitsRemaining;
        public int ContainerOverheadBits => _packet.ContainerOverheadBits;

        public GuardedPacket? Show(IPacket? packet, bool isHeader)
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

        /// <summary>Whether the header ends too early, or announces more than there can be.</summary>
        bool IsDamaged(ulong bits, int count)
        {
            _kind ??= bits;
            if (count == DimensionsBits) _dimensions = bits;
            if (count == EntriesBits && bits != BookMark) _values += bits * _dimensions;
            return _packet.IsShort || _values > MostValues || _kind == Comments && count == LengthBits && bits > (ulong)fileLength;
        }
    }
}
