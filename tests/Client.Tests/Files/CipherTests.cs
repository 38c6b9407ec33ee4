/*
 * Pins down the byte formats of the ciphers, compressed contents and archives that the client
 * shares with others. Fixed expected values guard the agreement with peers, round trips guard the
 * way back, and cut or altered data must be noticed. Published and Variant give the output of the
 * two RC4 forms as hex: RC4 and RC4Crypto have to agree with each other, while CryptCompressRC4
 * produces other bytes.
 */
using System.IO.Compression;
using System.Text;
using Client.Common.Files;
using Libraries;
using Protocol;
using Protocol.Ciphers;
using Protocol.Files;
using Xunit;

namespace Client.Tests.Files;

public sealed class CipherTests
{
    [Fact]
    public void Stream_ciphers_give_the_bytes_that_peers_expect()
    {
        // The same key and text give different bytes in the two forms, so one can't replace the
        // other.
        Assert.Equal("BBF316E8D940AF0AD3", Published("Key", "Plaintext"u8));
        Assert.Equal("2B05459A9E0FC0B2C5", Variant("Key", "Plaintext"u8));
        // RC4 combines its key stream with the data by XOR, so zeros as data bring out the stream
        // itself. A changed key in the deployment shows up here.
        Assert.Equal("4E242B586711DB32FC4ACEE024AB33E5", Published(Deployment.Current.PacketKey, new byte[16]));
        Assert.Equal("41239C230804E24A77BCFE199FEACD8C", Variant(Deployment.Current.StringKey, new byte[16]));
    }

    [Fact]
    public void Packet_cipher_changes_its_range_only_and_starts_anew_each_time()
    {
        var cipher = new RC4Crypto("Key");
        var data = new byte[10];
        cipher.Encode(data, 5, 3);
        // The key stream begins at the start of the range, not of the buffer. 0xEB is its first
        // byte for this key: with 'P', 0x50, it gives the 0xBB at the start of the published text.
        // Decode restores the zeros only because each call starts the stream anew.
        Assert.Equal([0, 0, 0, 0, 0, 0xEB, 0x9F, 0x77, 0, 0], data);
        cipher.Decode(data, 5, 3);
        // A negative count leaves the data alone, whereas 5 + 6 runs past the 10 bytes and throws.
        cipher.Encode(data, 2, -1);
        Assert.Equal(new byte[10], data);
        Assert.Throws<ArgumentOutOfRangeException>(() => cipher.Encode(data, 5, 6));
        Assert.Throws<ArgumentException>(() => new RC4Crypto(""));
    }

    /// <summary>
    /// Missing padding and white space at the end are accepted. Different cipher texts may hold the
    /// same text, so only reading is compared, and an empty one gives null.
    /// </summary>
    [Theory]
    [InlineData("Ob9Xa8XNK013utIbig==", "hello")]
    [InlineData("Ob9Xa8XNK013utIbig", "hello")]
    [InlineData("Ob+dJgj+HSIS0JJ2mcbPmQ== \n", "hello")]
    [InlineData("Ob/vDDK4BbqL6OMccC5PQPe6EaAaTJU5BO6LKx9G", "Grüße, Kapitän 船")]
    [InlineData("", null)]
    public void Cipher_texts_of_other_programs_read(string cipher, string? text) => Assert.Equal(text, CryptCompress.DecryptString(cipher));

    [Fact]
    public void Texts_come_back_whatever_their_length()
    {
        // White space at the end is dropped before encryption. A text of nothing else therefore
        // gives null.
        Assert.Null(CryptCompress.EncryptString(" "));
        Assert.Equal("a b", CryptCompress.DecryptString(CryptCompress.EncryptString("a b \t\n")));
        // This is the longest text that EncryptString takes, and one character more throws.
        // ZipContent below has no such limit at this length.
        string longest = new('x', 1 << 20);
        Assert.Equal(longest, CryptCompress.DecryptString(CryptCompress.EncryptString(longest)));
        Assert.Throws<ArgumentException>(() => CryptCompress.EncryptString(longest + "x"));

        byte[]? packed = null, unpacked = new byte[8];
        var length = CryptCompress.ZipContent(longest + "ende", ref packed);
        Assert.EndsWith("xende", CryptCompressFileTool.GetDecompressStr(packed!));
        // The buffer of 8 bytes is replaced by one that holds everything. GetDecompressByte
        // differs: it fills a short buffer and stops.
        Assert.Equal(longest.Length + 4, CryptCompress.UnZipContent(packed, ref unpacked, (int)length));
        Assert.Equal("ende"u8, unpacked.AsSpan(longest.Length, 4));
    }

    [Fact]
    public void Signed_queries_carry_the_check_value_of_their_salt()
    {
        // The second argument goes into the cipher text's check value, yet DecryptUrl gives back
        // the query alone.
        CryptCompress.EncryptUrl("uid=7&type=login", "&probe=0123456789abc", out var cipher);
        Assert.Equal("NEr4Hj8iljMH2cN18I2k4kMUPmd9ZpPoMdnQEiASjcbbn5AMJDJyoWB68KE=", cipher);
        CryptCompress.DecryptUrl(cipher, out var query);
        Assert.Equal("uid=7&type=login", query);
        // Only the first eight bytes of the digest are used, lowest byte first: 90 01 50 98 3C D2
        // 4F B0 is read as 0xB04FD23C98500190.
        Assert.Equal(12704604231530709392, CryptCompress.Md5("abc"));
        Assert.Equal(0UL, CryptCompress.Md5(""));
    }

    /// <summary>The buffer rules that the frame codec and the tables rely on.</summary>
    [Fact]
    public void Inflated_bytes_fill_the_callers_buffer()
    {
        byte[]? packed = null, exact = null, small = new byte[3], large = [9, 9, 9, 9, 9, 9, 9];
        var length = CryptCompressFileTool.CompressByte("hello"u8.ToArray(), ref packed, -5);
        Assert.Equal(length, packed!.Length);

        // A null buffer is replaced by one of exactly the content's length. A short one is kept
        // and filled, and the result is the number of bytes that fit.
        Assert.Equal(5, CryptCompressFileTool.GetDecompressByte(packed, ref exact));
        Assert.Equal("hello"u8, exact);
        Assert.Equal(3, CryptCompressFileTool.GetDecompressByte(packed, ref small));
        Assert.Equal("hel"u8, small);
        Assert.Equal(5, CryptCompressFileTool.GetDecompressByte(packed, ref large));
        // In a larger buffer, the byte after the content becomes 0 and those behind it keep their
        // old value, here 9. Callers have to go by the returned length.
        Assert.Equal("hello\0\u0009"u8, large);
        Assert.ThrowsAny<ArgumentException>(() => CryptCompressFileTool.GetDecompressByte(packed, ref exact, -2));

        // The last byte belongs to the checksum at the stream's end. The damage must be noticed
        // even if the caller's buffer is full after 3 bytes, so the stream has to be read to its
        // end. GetDecompressByte throws, and UnZipContent turns that into -1.
        packed[^1] ^= 1;
        Assert.Throws<InvalidDataException>(() => CryptCompressFileTool.GetDecompressByte(packed, ref small));
        Assert.Equal(-1, CryptCompress.UnZipContent(packed, ref small));
    }

    [Fact]
    public void Empty_content_survives_compression()
    {
        byte[]? packed = null, unpacked = null;
        CryptCompressFileTool.CompressByte([], ref packed);
        // Empty content gives 0 and an empty array, which keeps it apart from damage, reported as
        // -1 or null.
        Assert.Equal(0, CryptCompressFileTool.GetDecompressByte(packed, ref unpacked));
        Assert.True(Coder.GzipWrite([], ref packed));
        Assert.Equal([], Coder.GzipRead(packed!)!);
    }

    [Fact]
    public void Hostile_compressed_data_counts_as_damaged()
    {
        // The header is valid, since 0x78BB is 30907 = 31 * 997, but its flags ask for a preset
        // dictionary that the reader doesn't have.
        byte[] needsDictionary = [0x78, 0xBB, 1, 2, 3, 4, 5, 6, 7];
        var bomb = new MemoryStream();
        // The content is one byte longer than allowed. The stream must be disposed before the
        // bytes are taken, because only that writes its end, and ToArray still works on the closed
        // MemoryStream.
        using (var zlib = new ZLibStream(bomb, CompressionLevel.Fastest)) zlib.Write(new byte[CryptCompressFileTool.LongestInflated + 1]);
        foreach (var packed in new[] { needsDictionary, bomb.ToArray() })
        {
            byte[]? content = null;
            Assert.Equal(-1, CryptCompress.UnZipContent(packed, ref content));
        }
    }

    /// <summary>A megabyte of zeros unpacks to a gigabyte. The archives here only say so.</summary>
    [Theory]
    [InlineData(1, 600)]
    [InlineData(9, 500)]
    public void An_archive_that_says_it_would_fill_the_disk_is_refused(int files, int mebibytes)
    {
        var archive = Archive.Pack(Enumerable.Range(0, files).Select(static number => KeyValuePair.Create($"{number}", new byte[9])));
        for (var at = 0; at < archive.Length - 28; at++)
        {
            // The record of a file in the ZIP directory starts with these four bytes and has the
            // unpacked size at offset 24. Only this number changes, so the refusal must come from
            // the stated size. Nine files of 500 MiB add up to 4,718,592,000 bytes, more than 32
            // bits can hold.
            if (archive.AsSpan(at).StartsWith("PK\u0001\u0002"u8)) BitConverter.TryWriteBytes(archive.AsSpan(at + 24), mebibytes << 20);
        }
        Assert.Contains("too large", Assert.Throws<InvalidDataException>(() => Archive.ReadFirst(new MemoryStream(archive))).Message);
    }

    [Fact]
    public void An_archive_gives_its_file_unless_zeros_make_it_look_empty()
    {
        var archive = CFileUtil.CompressBytes([1, 2, 3]);
        byte[]? content = null;
        Assert.True(Coder.ZipRead(archive, ref content));
        Assert.Equal([1, 2, 3], content!);

        // The CRC and the compressed size lie 16 bytes into the directory's record.
        archive.AsSpan(archive.AsSpan().IndexOf("PK\u0001\u0002"u8) + 16, 8).Clear();
        // With these fields cleared the file seems to have no content. That must count as a
        // failure, not as a successful read of nothing.
        Assert.False(Coder.ZipRead(archive, ref content));
    }

    [Fact]
    public void Static_data_files_read()
    {
        var stored = Convert.FromHexString("51AF23586711DB32FE4965B66EFF81D7A9AD04046B30394ACB9DA3");
        // SetBytes undoes itself: the same call is used before storing and before reading.
        // Compress alone leaves that step out, so its result goes straight to GzipRead.
        Assert.Equal("{\"a\":1}"u8, Coder.GzipRead(Coder.SetBytes(stored))!);
        Assert.Equal("abc"u8, Coder.GzipRead(Coder.Compress("abc"u8.ToArray()))!);
    }

    [Fact]
    public void Coder_hands_its_failures_to_the_scripts()
    {
        var faults = new List<string>();
        // The callback is static and would go on collecting from other tests, so it is cleared
        // even if a check fails.
        Coder.OnLogTrack = (_, text) => faults.Add(text);
        try
        {
            byte[]? content = [1];
            Assert.False(Coder.GzipRead([1, 2, 3], ref content));
            // The array that was passed in is gone after a failure, so a caller can't take old
            // bytes for the result.
            Assert.Null(content);
            Assert.False(Coder.ZipRead("no such file", ref content));
            Assert.False(Coder.GzipWrite([1], "/no such folder/file"));
        }
        finally
        {
            Coder.OnLogTrack = null;
        }
        Assert.Equal(["[Coder.GzipRead]Decompress by bytes error", "[CFileUtil.DecompressBytesByZipInternal]Decompress Error",
            "[Coder.GzipWrite]Compress bytes error"], faults);
    }

    /// <summary>After truncation at any length or any single bit flip, reading either fails or gives the right content.</summary>
    [Theory]
    [InlineData("stored module")]
    [InlineData("static data file")]
    [InlineData("cipher text")]
    public void Damage_never_passes_as_content(string kind)
    {
        // Use random content: the Adler-32 checksum of cipher texts can miss damage in repeated digits, such as 1144 for 1225.
        var random = new Random(6);
        var content = Encoding.UTF8.GetBytes(string.Concat(Enumerable.Range(0, 300).Select(_ => (char)random.Next(' ', 'z'))));
        // Each kind pairs its stored bytes with the function that reads them, and the cast in the
        // last arm gives the lambdas their type. The cipher text gets "end" added because the
        // random text may end in a space, which EncryptString would drop. That is why the check
        // below only compares the start.
        var (stored, read) = kind switch
        {
            "stored module" => (CFileUtil.CompressBytes(content), damaged => Archive.ReadFirst(new MemoryStream(damaged))),
            "static data file" => (Coder.SetBytes(Coder.Compress(content)), damaged => Coder.GzipRead(Coder.SetBytes(damaged))),
            _ => (Encoding.UTF8.GetBytes(CryptCompress.EncryptString(Encoding.UTF8.GetString(content) + "end")!),
                (Func<byte[], byte[]?>)ReadCipherText),
        };
        var whole = read(stored)!;
        Assert.StartsWith(Encoding.UTF8.GetString(content), Encoding.UTF8.GetString(whole));

        var failures = 0;
        for (var length = 0; length < stored.Length; length++) Check(stored[..length], $"cut at {length}");
        // Bit 10, for example, is in byte 1 with the mask 4.
        for (var bit = 0; bit < stored.Length * 8; bit++)
        {
            var damaged = stored.ToArray();
            damaged[bit / 8] ^= (byte)(1 << bit % 8);
            Check(damaged, $"bit {bit}");
        }
        // There are nine damages for each stored byte, one cut and eight flips. A flip may go
        // unnoticed if the content is still right, but more than four in nine must fail, or the
        // test would prove little.
        Assert.True(failures > stored.Length * 4, $"Only {failures} damages were noticed.");

        // Null and an exception both count as noticed. Any other result must equal the undamaged
        // content byte for byte.
        void Check(byte[] damaged, string what)
        {
            byte[]? result = null;
            try
            {
                result = read(damaged);
            }
            catch (Exception)
            {
                // These low-level readers may throw any exception.
            }
            if (result == null) failures++;
            else Assert.True(result.AsSpan().SequenceEqual(whole), $"{kind}, {what}: other content");
        }
    }

    static byte[]? ReadCipherText(byte[] text)
    {
        byte[]? content = null;
        var length = CryptCompress.DecryptContent(text, ref content);
        // The buffer may be longer than the content, so it is cut to the returned length. Zero or
        // less becomes null, which Check counts as a failure.
        return length > 0 ? content![..length] : null;
    }

    /// <summary>
    /// Encrypts with both classes, compares them and decrypts again before it returns the hex text.
    /// The data is copied for each because RC4Crypto works in place.
    /// </summary>
    static string Published(string key, ReadOnlySpan<byte> data)
    {
        var result = new RC4(Encoding.UTF8.GetBytes(key)).EncryptByte(data.ToArray());
        var inPlace = data.ToArray();
        new RC4Crypto(key).Encode(inPlace, 0, inPlace.Length);
        Assert.Equal(result, inPlace);
        Assert.Equal(data, new RC4(Encoding.UTF8.GetBytes(key)).DecryptByte(result));
        return Convert.ToHexString(result);
    }

    static string Variant(string key, ReadOnlySpan<byte> data)
    {
        var cipher = new CryptCompressRC4();
        // The key has to be set by Init before Encode, which then changes the array itself, from
        // its start up to the given length.
        cipher.Init(key);
        var result = data.ToArray();
        cipher.Encode(result, result.Length);
        return Convert.ToHexString(result);
    }
}
