using Engine.Content;
using Engine.Routines;
using Engine.Web;
using Protocol.Files;

namespace ZorvGame;

/// <summary>Fetches a bundle by its address, bypassing the asset update: over HTTP, or from a file inside the client's folders.</summary>
sealed class BundleDownload : IRequest, IDisposable
{
    const string FileScheme = "file://";

    readonly string _name;
    readonly WebRequest? _request;
    readonly byte[] _file = [];
    string? _error;

    /// <param name="name">The name by which other bundles refer to this one.</param>
    public BundleDownload(string? address, string name)
    {
        _name = name;
        try
        {
            if (address == null) _error = "it has no address";
            else if (address.StartsWith("http", StringComparison.Ordinal)) _request = WebRequest.Get(address);
            else
            {
                var path = address.StartsWith(FileScheme, StringComparison.Ordinal) ? address[FileScheme.Length..] : address;
                _file = File.ReadAllBytes(Fence.Reading(path));
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            _error = e.Message;
        }
    }

    public bool IsDone => _request?.IsDone ?? true;
    public float Progress => _request?.Progress ?? 1;
    public string? Error => _error ?? _request?.Error;
    public byte[] Bytes => _request?.Bytes ?? _file;

    /// <summary>The caller owns the bundle. Null if the download failed or the bytes are no bundle; Error then tells why.</summary>
    public AssetBundle? OpenBundle()
    {
        try
        {
            return Error == null ? AssetBundle.Open(new MemoryStream(Bytes), _name) : null;
        }
        catch (Exception e) when (e is InvalidDataException or IOException or FormatException)
        {
            _error = e.Message;
            return null;
        }
    }

    public void Dispose() => _request?.Dispose();
}
