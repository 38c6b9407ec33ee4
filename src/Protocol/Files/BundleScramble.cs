namespace Protocol.Files;

/// <summary>The first 50 bytes of an asset bundle are scrambled, the rest is plain.</summary>
public static class BundleScramble
{
    /// <summary>Scrambles or unscrambles in place.</summary>
    public static void Toggle(Span<byte> bundle)
    {
        var key = Deployment.Current.BundleScramble;
        foreach (ref var one in bundle[..Math.Min(50, bundle.Length)]) one ^= key;
    }
}
