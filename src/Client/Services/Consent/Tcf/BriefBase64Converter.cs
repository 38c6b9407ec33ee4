namespace ZV.Tcf;

/// <summary>Base64 with "-" and "_" and without padding, as consent strings use it.</summary>
static class BriefBase64Converter
{
    public static string Encode(byte[] bytes) => Encode(bytes, 0, bytes.Length);

    public static string Encode(byte[] bytes, int offset, int length) =>
        System.Buffers.Text.Base64Url.EncodeToString(bytes.AsSpan(offset, length));

    public static byte[] Decode(string text) =>
        Convert.FromBase64String(text.Replace('-', '+').Replace('_', '/').PadRight((text.Length + 3) / 4 * 4, '='));
}
