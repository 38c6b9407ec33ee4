namespace Protocol.Files;

/// The first 50 bytes of an asset bundle are scrambled, the rest is plain.
public static class BundleScramble
{
    /// Doing it twice gives the input back.
    public static void Toggle(Span<byte> bundle)
    {
        byte key = Deployment.Current.BundleScramble;
        foreach (ref byte one in bundle[..Math.Min(50, bundle.Length)]) one ^= key;
    }
}
