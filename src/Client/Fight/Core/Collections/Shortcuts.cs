namespace ZorvGame;

/// <summary>Bit and array operations of the fight game's containers.</summary>
static class Shortcuts
{
    // Bit numbers count from the lowest bit and wrap at the mask's width, as C# shifts do.

    public static void SetBitTrue(ref ulong mask, int bitIndex) => mask |= 1UL << bitIndex;

    public static void SetBitFalse(ref ulong mask, int bitIndex) => mask &= ~(1UL << bitIndex);

    public static bool GetBit(ulong mask, int bitIndex) => (mask >> bitIndex & 1) != 0;

    public static void SetBitTrue(ref uint mask, int bitIndex) => mask |= 1U << bitIndex;

    public static void SetBitFalse(ref uint mask, int bitIndex) => mask &= ~(1U << bitIndex);

    public static bool GetBit(uint mask, int bitIndex) => (mask >> bitIndex & 1) != 0;

    /// <summary>Copies the elements from min up to, but without, max. The two ranges may overlap.</summary>
    public static void Shift(Array array, int min, int max, int shiftAmount)
    {
        if (shiftAmount != 0) Array.Copy(array, min, array, min + shiftAmount, max - min);
    }

    public static void ClearArray(Array array) => Array.Clear(array);
}
