namespace ZV.Tcf;

/// <summary>Reads the bits of a consent string, most significant first. Past the end, all bits are 0.</summary>
sealed class ConsentBitReader(byte[] byteArray)
{
    long _position;

    /// <summary>Whether more bits have been read than there are.</summary>
    public bool IsPastEnd => _position > byteArray.Length * 8L;

    public bool ReadBit()
    {
        var (index, bit) = Math.DivRem(_position++, 8);
        return index < byteArray.Length && (byteArray[index] & (128 >> (int)bit)) != 0;
    }

    public int ReadInt(int length)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(length, 32);
        return (int)ReadLong(length);
    }

    public long ReadLong(int length)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(length, 1);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(length, 64);
        var number = 0L;
        for (var i = 0; i < length; i++) number = number << 1 | (ReadBit() ? 1L : 0);
        return number;
    }

    public bool[] ReadBits(int count)
    {
        var bits = new bool[count];
        ReadBits(bits);
        return bits;
    }

    public void ReadBits(bool[] bits) => ReadBits(bits, 0, bits.Length);

    /// <param name="length">Despite its name, the index after the last element that is filled.</param>
    public void ReadBits(bool[] bits, int offset, int length)
    {
        for (var i = offset; i < length; i++) bits[i] = ReadBit();
    }

    /// <summary>Reads a Fibonacci-coded number, which two set bits in a row end.</summary>
    public int ReadFib()
    {
        var sum = 0;
        var weight = 1;
        var next = 2;
        var wasSet = false;
        while (true)
        {
            var isSet = ReadBit();
            if (IsPastEnd) throw new FormatException("The consent string ends inside a number");
            if (isSet && wasSet) return sum;
            if (isSet) sum += weight;
            (weight, next) = (next, weight + next);
            wasSet = isSet;
        }
    }
}
