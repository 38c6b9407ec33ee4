using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Content;

namespace Engine.Models;

/// <summary>
/// A glTF file, binary or text, with the bytes that its JSON points to. Any thread may use it. SharpGLTF, with which the packer writes
/// these files, takes ten times as long to read one, which showed as a stutter whenever a figure was loaded.
/// </summary>
sealed class GltfFile
{
    const int HeaderLength = 12, ChunkHeaderLength = 8;
    const int MostMebibytes = 256;

    readonly AssetFile _file;
    readonly ReadOnlyMemory<byte>[] _buffers;
    long _counted;          // bytes

    public GltfFile(AssetFile file)
    {
        _file = file;
        ReadOnlyMemory<byte> json = file.ReadBytes(), binary = default;
        if (json.Span.StartsWith("glTF"u8))
        {
            var rest = Slice(json, HeaderLength, json.Length - HeaderLength);
            json = TakeChunk(ref rest);
            if (!rest.IsEmpty) binary = TakeChunk(ref rest);
        }
        Json = Gltf.Parse(json.Span);
        if (Json.ExtensionsRequired is [var extension, ..])
            throw new FormatException($"it needs the extension {extension}; export it without extensions");
        _buffers = Array.ConvertAll(Json.Buffers, buffer => buffer.Uri == null ? binary : Counted(Bytes(buffer)));
    }

    public Gltf Json { get; }

    /// <summary>Limits the memory that is made from this file, because a small file can name the same large data again and again.</summary>
    public void CountMemory(long bytes)
    {
        _counted += bytes;
        if (_counted > MostMebibytes << 20) throw new FormatException($"it would take more than {MostMebibytes} MiB of memory");
    }

    public static void CheckFinite(ReadOnlySpan<float> numbers)
    {
        foreach (var number in numbers)
            if (!float.IsFinite(number)) throw new FormatException("one of its numbers is not finite");
    }

    /// <summary>A text file names its buffers and pictures, which lie beside it, or holds them as Base64.</summary>
    public ReadOnlyMemory<byte> Bytes(Gltf.Source source) => source.Uri switch
    {
        null => View(source.BufferView ?? throw new FormatException($"'{source.Name}' has no data")),
        var uri when uri.StartsWith("data:", StringComparison.Ordinal) => Convert.FromBase64String(uri[(uri.IndexOf(',') + 1)..]),
        var uri => _file.Folder.Source.Read(_file.Name[..(_file.Name.LastIndexOf('/') + 1)] + Uri.UnescapeDataString(uri)),
    };

    /// <summary>
    /// The items of an accessor as a type made of floats, such as Vector3. Components that the file lacks get the filler.
    /// </summary>
    public T[] Read<T>(int accessor, float filler = 0) where T : unmanaged
    {
        var items = new Items(this, accessor);
        CountMemory((long)items.Count * Unsafe.SizeOf<T>());
        var values = new T[items.Count];
        var floats = MemoryMarshal.Cast<T, float>(values.AsSpan());
        var width = Unsafe.SizeOf<T>() / sizeof(float);
        if (items.Width > width)
            throw new FormatException($"accessor {accessor} has {items.Width} components, where {width} were expected");
        if (items.Number == Gltf.Number.Float && items.Stride == Unsafe.SizeOf<T>() && items.Width == width)
            items.Bytes.CopyTo(MemoryMarshal.AsBytes(floats));
        else items.Convert(floats, width, filler);
        CheckFinite(floats);
        return values;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public int[] ReadIndices(int accessor)
    {
        var items = new Items(this, accessor);
        CountMemory((long)items.Count * sizeof(int));
        var indices = new int[items.Count];
        for (var i = 0; i < indices.Length; i++) indices[i] = (int)items.At(i, 0);
        return indices;
    }

    ReadOnlyMemory<byte> Counted(ReadOnlyMemory<byte> bytes)
    {
        CountMemory(bytes.Length);
        return bytes;
    }

    ReadOnlyMemory<byte> View(int index)
    {
        var view = Json.BufferViews[index];
        return Slice(_buffers[view.Buffer], view.ByteOffset, view.ByteLength);
    }

    static ReadOnlyMemory<byte> TakeChunk(ref ReadOnlyMemory<byte> rest)
    {
        var chunk = Slice(rest, ChunkHeaderLength, BinaryPrimitives.ReadInt32LittleEndian(Slice(rest, 0, ChunkHeaderLength).Span));
        rest = rest[(ChunkHeaderLength + chunk.Length)..];
        return chunk;
    }

    static ReadOnlyMemory<byte> Slice(ReadOnlyMemory<byte> bytes, int start, long length) =>
        start >= 0 && length >= 0 && start + length <= bytes.Length
            ? bytes.Slice(start, (int)length)
            : throw new FormatException("the file is cut short, or points beyond its data");

    /// <summary>The bytes of one accessor, checked to lie within the file before anything is allocated for them.</summary>
    readonly ref struct Items
    {
        readonly int _size;
        readonly double _largest;       // divides a normalized whole number

        public Items(GltfFile file, int index)
        {
            var accessor = file.Json.Accessors[index];
            if (accessor is not { BufferView: { } view, Sparse: null, Count: > 0 })
                throw new FormatException($"accessor {index} is empty or sparse, which isn't supported");
            Count = accessor.Count;
            Number = accessor.ComponentType;
            Width = accessor.Type switch
            {
                "SCALAR" => 1,
                "VEC2" => 2,
                "VEC3" => 3,
                "VEC4" => 4,
                "MAT4" => 16,
                _ => throw new FormatException($"accessor {index} has the type {accessor.Type}"),
            };
            (_size, _largest) = Number switch
            {
                Gltf.Number.SByte => (1, sbyte.MaxValue),
                Gltf.Number.Byte => (1, byte.MaxValue),
                Gltf.Number.Short => (2, short.MaxValue),
                Gltf.Number.UShort => (2, ushort.MaxValue),
                Gltf.Number.UInt or Gltf.Number.Float => (4, 1),
                _ => throw new FormatException($"accessor {index} has the component type {Number}"),
            };
            if (!accessor.Normalized) _largest = 1;
            Stride = Math.Max(file.Json.BufferViews[view].ByteStride, Width * _size);
            Bytes = Slice(file.View(view), accessor.ByteOffset, (Count - 1L) * Stride + Width * _size).Span;
        }

        public ReadOnlySpan<byte> Bytes { get; }
        public Gltf.Number Number { get; }
        public int Count { get; }
        public int Width { get; }
        public int Stride { get; }

        // Optimised from the first call: a few calls of the compiler's quick first version would already cost a frame.
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public void Convert(Span<float> into, int width, float filler)
        {
            for (var i = 0; i < Count; i++)
                for (var k = 0; k < width; k++) into[i * width + k] = k < Width ? (float)At(i, k) : filler;
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public double At(int item, int component)
        {
            var bytes = Bytes[(item * Stride + component * _size)..];
            return Number switch
            {
                Gltf.Number.SByte => (sbyte)bytes[0],
                Gltf.Number.Byte => bytes[0],
                Gltf.Number.Short => BinaryPrimitives.ReadInt16LittleEndian(bytes),
                Gltf.Number.UShort => BinaryPrimitives.ReadUInt16LittleEndian(bytes),
                Gltf.Number.UInt => BinaryPrimitives.ReadUInt32LittleEndian(bytes),
                _ => (double)BinaryPrimitives.ReadSingleLittleEndian(bytes),
            } / _largest;
        }
    }
}
