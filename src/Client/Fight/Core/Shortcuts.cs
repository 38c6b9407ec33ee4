namespace ZorvGame;

static class Shortcuts
{
    // Bit numbers count from the lowest bit and wrap at the mask's width, as C# shifts do.

    public static void SetBitTrue(ref ulong mask, int bitIndex) => mask |= 1UL << bitIndex;

    public static void SetBitFalse(ref ulong mask, int bitIndex) => mask &= ~(1UL << bitIndex);

    public static bool GetBit(ulong mask, int bitIndex) => (mask >> bitIndex & 1) != 0;
}
