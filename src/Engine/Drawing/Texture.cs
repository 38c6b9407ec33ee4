using System.Buffers;
using System.Runtime.InteropServices;
using Engine.Drawing.Formats;
using Engine.Drawing.Painting;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>
/// A picture that shaders read. Row 0 is the lowest one, at v = 0.
/// Pixels are set in memory and go to the GPU with Upload, or at the first use.
/// </summary>
public class Texture : Asset
{
    static Texture? s_white, s_clear;

    TextureFilter _filter;
    TextureWrap _wrap;
    byte[]? _pixels;
    private protected IGpu? _home;  // the GPU that _number belongs to; a test may start another
    int _number, _rowsSent;
    bool _changed = true, _samplingChanged;
    bool _keepPixels;               // pixels from a file may have been edited, so they can't be reloaded

    public Texture(int width, int height, PixelFormat format = PixelFormat.Rgba8, bool mipmaps = false)
    {
        if (width <= 0 || height <= 0) throw new ArgumentException($"A texture can't have {width} by {height} pixels");
        Width = width;
        Height = height;
        Format = format;
        HasMipmaps = mipmaps;
    }

    /// <summary>One white pixel; used where a material has no texture.</summary>
    public static Texture White => s_white ??= OnePixel("white", Color.White);

    /// <summary>One transparent pixel.</summary>
    public static Texture Clear => s_clear ??= OnePixel("clear", Color.Clear);

    /// <summary>Stands in for a picture that can't be read: magenta and black squares.</summary>
    internal static Texture MakeBroken()
    {
        var texture = new Texture(64, 64) { Name = "broken" };
        for (var i = 0; i < texture.Pixels.Length; i++)
            texture.Pixels[i] = ((i ^ i >> 6) & 8) == 0 ? new Color32(255, 0, 255) : new Color32(0, 0, 0);
        return texture;
    }

    public int Width { get; }
    public int Height { get; }
    public PixelFormat Format { get; }
    public bool HasMipmaps { get; }

    public TextureFilter Filter
    {
        get => _filter;
        set
        {
            _filter = value;
            _samplingChanged = true;
        }
    }

    public TextureWrap Wrap
    {
        get => _wrap;
        set
        {
            _wrap = value;
            _samplingChanged = true;
        }
    }

    /// <summary>Added to the mipmap level that the GPU would choose: 1 samples at half the resolution.</summary>
    public float MipmapBias
    {
        get;
        set
        {
            field = value;
            _samplingChanged = true;
        }
    }

    /// <summary>The pixel bytes, row by row from the bottom. Call Upload after changing them.</summary>
    public byte[] Data
    {
        get
        {
            _keepPixels |= File != null;
            return _pixels ??= File != null ? PictureFile.Read(File).Data : new byte[checked(Width * Height * Format.Size())];
        }
    }

    /// <summary>Data as colours; only for Rgba8.</summary>
    public Span<Color32> Pixels => Format == PixelFormat.Rgba8
        ? MemoryMarshal.Cast<byte, Color32>(Data.AsSpan())
        : throw new InvalidOperationException($"Texture '{Name}' has pixels of another kind: {Format}");

    /// <summary>Reads a pixel in memory; only for Rgba8 and RgbaFloat.</summary>
    public Color GetPixel(int x, int y) => Format == PixelFormat.RgbaFloat ? FloatPixels[y * Width + x] : Pixels[y * Width + x];

    /// <summary>Writes a pixel in memory; only for Rgba8 and RgbaFloat.</summary>
    public void SetPixel(int x, int y, Color color)
    {
        if (Format == PixelFormat.RgbaFloat) FloatPixels[y * Width + x] = color;
        else Pixels[y * Width + x] = color;
    }

    Span<Color> FloatPixels => MemoryMarshal.Cast<byte, Color>(Data.AsSpan());

    /// <summary>
    /// Sends the pixels to the GPU before the next draw. With forget, the copy in memory is dropped and can't be read any more.
    /// </summary>
    public void Upload(bool forget = false)
    {
        _changed = true;
        _rowsSent = 0;
        if (!forget) return;
        _ = Number;
        _pixels = null;
    }

    /// <summary>Uploads only a part of the pixels.</summary>
    public void Upload(in PixelArea area)
    {
        if (_changed || _home != Graphics.Gpu) return;                  // a full upload is pending anyway
        var size = Format.Size();
        var length = area.Width * area.Height * size;
        if (area.Width == Width) _home.WriteTexture(_number, area, Format, Data.AsSpan(area.Y * Width * size, length));
        else
        {
            var part = ArrayPool<byte>.Shared.Rent(length);
            for (var y = 0; y < area.Height; y++)
                Data.AsSpan(((area.Y + y) * Width + area.X) * size, area.Width * size).CopyTo(part.AsSpan(y * area.Width * size));
            _home.WriteTexture(_number, area, Format, part.AsSpan(0, length));
            ArrayPool<byte>.Shared.Return(part);
        }
        if (HasMipmaps) _home.MakeMipmaps(_number);
    }

    /// <summary>Copies a part of another texture to a place in this one, on the GPU alone: the pixels in memory stay as they are.</summary>
    public void CopyFrom(Texture source, in PixelArea area, int x, int y)
    {
        if (area.X < 0 || area.Y < 0 || area.X + area.Width > source.Width || area.Y + area.Height > source.Height
            || x < 0 || y < 0 || x + area.Width > Width || y + area.Height > Height)
            throw new ArgumentException($"{area} of '{source.Name}' doesn't fit into '{Name}' at {x}, {y}");
        Graphics.Gpu.CopyTexture(source.Number, area, Number, x, y);
    }

    /// <summary>The GPU's number for this texture. Reading it creates and uploads the texture if necessary.</summary>
    internal int Number
    {
        get
        {
            if (_home != Graphics.Gpu) Create();
            if (_changed && _pixels != null) Send();
            if (_samplingChanged) _home!.SetSampling(_number, _filter, _wrap, HasMipmaps, MipmapBias);
            _changed = false;
            _samplingChanged = false;
            return _number;
        }
    }

    /// <summary>Sends the next rows to the GPU, so that a large picture can go up over several frames. True once it is all there.</summary>
    internal bool UploadStrip()
    {
        const int StripBytes = 512 * 1024;
        if (_home != Graphics.Gpu) Create();
        if (!_changed || _pixels == null) return true;
        var rowBytes = Width * Format.Size();
        var rows = Math.Clamp(StripBytes / rowBytes, 1, Height - _rowsSent);
        _home!.WriteTexture(_number, new PixelArea(0, _rowsSent, Width, rows), Format,
            _pixels.AsSpan(_rowsSent * rowBytes, rows * rowBytes));
        _rowsSent += rows;
        if (_rowsSent < Height) return false;
        FinishSending();
        return true;
    }

    static Texture OnePixel(string name, Color32 color)
    {
        var texture = new Texture(1, 1) { Name = name };
        texture.Pixels[0] = color;
        return texture;
    }

    private protected virtual void Create()
    {
        if (IsDestroyed) throw Destroyed();
        _home = Graphics.Gpu;
        _number = _home.CreateTexture(Width, Height, Format, HasMipmaps);
        if (File != null) _pixels ??= PictureFile.Read(File).Data;
        _changed = true;
        _samplingChanged = true;
        _rowsSent = 0;
    }

    void Send()
    {
        _home!.WriteTexture(_number, new PixelArea(0, 0, Width, Height), Format, _pixels);
        FinishSending();
    }

    void FinishSending()
    {
        _changed = false;
        _rowsSent = 0;
        if (HasMipmaps) _home!.MakeMipmaps(_number);
        if (File != null && !_keepPixels) _pixels = null;
    }

    /// <summary>Finalizers run on another thread, so the GPU's texture is queued for deletion on the main thread.</summary>
    ~Texture()
    {
        if (_home is { } home) Graphics.Abandon(home, home.DeleteTexture, _number);
    }

    protected override void Free()
    {
        if (_home == Graphics.Gpu) _home.DeleteTexture(_number);
        _home = null;
        _pixels = null;
        _keepPixels = false;
    }
}
