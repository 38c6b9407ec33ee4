using System.Runtime.InteropServices;
using Engine.Sounds;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// The system's default sound device. A thread of its own keeps the device's queue filled, so a slow frame doesn't make music stutter.
/// Dispose of it before the window, which shuts SDL down.
/// </summary>
public sealed unsafe class DesktopSound : ISoundDevice
{
    const int FrameBytes = 2 * sizeof(float);
    const int QueuedFrames = Mixer.Rate / 20;           // 50 ms
    const int BlockFrames = Mixer.Rate / 100;           // 10 ms
    const int PollMilliseconds = 5;

    readonly SDL_AudioStream* _stream;
    readonly ManualResetEventSlim _stopping = new(false, spinCount: 0);
    Thread? _thread;

    DesktopSound(SDL_AudioStream* stream) => _stream = stream;

    /// <summary>Null if the machine has no sound device; the program then runs silently.</summary>
    public static DesktopSound? Open()
    {
        SilenceAlsa();
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        var started = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        var stream = started ? SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0) : null;
        if (stream != null) return new DesktopSound(stream);
        Log.Info("sound", $"There is no sound device, so nothing will be heard ({SDL_GetError()})");
        if (started) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        return null;
    }

    public void Start(Mixer mixer)
    {
        _stopping.Reset();
        _thread = new Thread(() => Feed(mixer)) { Name = "sound", IsBackground = true, Priority = ThreadPriority.AboveNormal };
        _thread.Start();
        SDL_ResumeAudioStreamDevice(_stream);
    }

    public void Stop()
    {
        _stopping.Set();
        _thread?.Join();
        _thread = null;
    }

    public void Dispose()
    {
        Stop();
        SDL_DestroyAudioStream(_stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _stopping.Dispose();
    }

    /// <summary>
    /// On a Linux machine without a sound card, the ALSA library prints many error lines of its own while SDL looks for one.
    /// </summary>
    static void SilenceAlsa()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out var alsa)
            && NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&IgnoreError);
    }

    [UnmanagedCallersOnly]
    static void IgnoreError() { }

    void Feed(Mixer mixer)
    {
        var block = stackalloc float[2 * BlockFrames];
        do
        {
            // A stream that fails reports -1 bytes queued; it is tried again at the next poll.
            while (SDL_GetAudioStreamQueued(_stream) is >= 0 and < QueuedFrames * FrameBytes)
            {
                mixer.Mix(new Span<float>(block, 2 * BlockFrames));
                if (!SDL_PutAudioStreamData(_stream, (nint)block, BlockFrames * FrameBytes)) break;
            }
        }
        while (!_stopping.Wait(PollMilliseconds));
    }
}
