namespace Protocol.Files;

/// <summary>The first 50 bytes of an asset bundle are scrambled, the rest is plain.</summary>
public static class BundleScramble
{
    /// <summary>Doing it twice gives the input back.</summary>
    public static void Toggle(Span<byte> bundle)
    {
        byte key = Deployment.Current.BundleScramble;
        foreach (ref byte one in bundle[..Math.Min(50, bundle.Length)]) one ^= key;
    }
}
