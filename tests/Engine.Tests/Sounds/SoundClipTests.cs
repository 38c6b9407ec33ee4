/*
 * Checks the lengths of loaded clips, for compressed samples and for a WAV file written here byte
 * by byte with an extra chunk.
 */
using Engine.Content;
using Engine.Sounds;
using Testing;
using Xunit;

namespace Engine.Tests.Sounds;

public sealed class SoundClipTests : Headless
{
    [Theory]
    [InlineData("sounds/chime", 1.2)]                  // Ogg
    [InlineData("sounds/click", 0.25)]                 // MP3, whose frames are a bit longer than the sound
    public void Clips_know_their_length(string path, double seconds)
    {
        AddSharedResources();
        Assert.Equal(seconds, Resources.Load<SoundClip>(path)!.Length, 0.11);
    }

    [Fact]
    public void Wav_files_may_hold_more_than_sound()
    {
        var folder = Path.Combine(Folders.Data, "resources");
        Directory.CreateDirectory(folder);
        using (var file = new BinaryWriter(File.Create(Path.Combine(folder, "a.wav"))))
        {
            // The LIST chunk has an odd length of 3, so a padding byte follows it. A reader that
            // skips only 3 bytes misses "fmt ".
            file.Write("RIFF\0\0\0\0WAVELIST\u0003\0\0\0abc\0fmt "u8);
            file.Write(16);
            file.Write([1, 0, 1, 0]);
            file.Write(8000);
            file.Write(16000);
            file.Write([2, 0, 16, 0]);
            file.Write("data"u8);
            file.Write(8000);
            file.Write(new byte[8000]);
        }
        // 8000 bytes at 2 bytes a frame are 4000 frames, half a second at a rate of 8000.
        Assert.Equal(0.5, ((SoundClip)new AssetFolder(folder).Load("a", typeof(SoundClip))!).Length);
    }
}
