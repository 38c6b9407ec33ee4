using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Sounds;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// The system's default sound device. A thread of its own keeps the device's queue filled, so a slow frame doesn't make music stutter. When
/// the device leaves, SDL moves on to the next one. Dispose of it before the window, which shuts SDL down.
/// </summary>
public sealed unsafe class DesktopSound : ISoundDevice
{
    const int FrameBytes = 2 * sizeof(float);
    const int QueuedFrames = Mixer.Rate / 20;           // 50 ms
    const int BlockFrames = Mixer.Rate / 100;           // 10 ms
    const int PollMilliseconds = 5;

    /// <summary>
    /// A device that takes nothing for this long is given up, since some sound servers end without a word. It is also the time between two
    /// tries to open one.
    /// </summary>
    static readonly long s_patience = 4 * Stopwatch.Frequency;

    /// <summary>Held while SDL's sound system starts or ends. SDL damages its memory if it looks for events meanwhile.</summary>
    internal static readonly Lock Switching = new();

    /// <summary>The device that has left while it was in use; 0 if none has.</summary>
    static volatile uint s_left;

    readonly ManualResetEventSlim _stopping = new(false, spinCount: 0);
    SDL_AudioStream* _stream;                           // null while there is no device
    long _mixedUntil, _nextTry;                         // in the ticks of Stopwatch
    Thread? _thread;

    DesktopSound() { }

    public static DesktopSound Open()
    {
        SilenceLibraries();
        SDL_AddEventWatch(&Watch, 0);
        var sound = new DesktopSound();
        if (!sound.TryOpen()) Log.Info("sound", $"There is no sound device, so nothing is heard until one comes ({SDL_GetError()})");
        return sound;
    }

    public void Start(Mixer mixer)
    {
        _stopping.Reset();
        _thread = new Thread(() => Feed(mixer)) { Name = "sound", IsBackground = true, Priority = ThreadPriority.AboveNormal };
        _thread.Start();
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
        SDL_RemoveEventWatch(&Watch, 0);
        Close();
        _stopping.Dispose();
    }

    /// <summary>
    /// On a Linux machine without a sound card, the libraries of ALSA and PipeWire print many error lines while SDL looks for one.
    /// </summary>
    static void SilenceLibraries()
    {
        if (OperatingSystem.IsLinux()) SDL_setenv_unsafe("PIPEWIRE_DEBUG", "0", 0);
        if (NativeLibrary.TryLoad("libasound.so.2", out var alsa)
            && NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&IgnoreError);
    }

    [UnmanagedCallersOnly]
    static void IgnoreError() { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Watch(nint _, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED && IsInUse(e->adevice.which)) s_left = (uint)e->adevice.which;
        return true;
    }

    /// <summary>For a device that has left: SDL forgets it, and its name, as soon as nobody uses it.</summary>
    static bool IsInUse(SDL_AudioDeviceID device) => Unsafe_SDL_GetAudioDeviceName(device) != null;

    bool TryOpen()
    {
        lock (Switching)
            if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        s_left = 0;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (_stream == null)
        {
            QuitSystem();
            return false;
        }
        // While a sound server starts anew, SDL would take the card itself, and the server couldn't.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        SDL_ResumeAudioStreamDevice(_stream);
        return true;
    }

    void Close()
    {
        if (_stream == null) return;
        SDL_DestroyAudioStream(_stream);
        _stream = null;
        QuitSystem();
    }

    static void QuitSystem()
    {
        lock (Switching) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    void Feed(Mixer mixer)
    {
        var block = stackalloc float[2 * BlockFrames];
        _mixedUntil = Stopwatch.GetTimestamp();
        do
        {
            while (HasRoom())
            {
                mixer.Mix(new Span<float>(block, 2 * BlockFrames));
                if (!SDL_PutAudioStreamData(_stream, (nint)block, BlockFrames * FrameBytes)) break;
                _mixedUntil = Stopwatch.GetTimestamp();
            }
            if (_stream == null || Stopwatch.GetTimestamp() - _mixedUntil > s_patience) Renew(mixer);
        }
        while (!_stopping.Wait(PollMilliseconds));
    }

    /// <summary>A stream that fails reports -1 bytes queued; it is tried again at the next poll.</summary>
    bool HasRoom() => _stream != null && !HasLeft() && SDL_GetAudioStreamQueued(_stream) is >= 0 and < QueuedFrames * FrameBytes;

    /// <summary>
    /// Whether the device has left and SDL hasn't moved on yet, which it can't if the sound server itself has ended. SDL lets such a device
    /// go on taking.
    /// </summary>
    static bool HasLeft()
    {
        if (s_left != 0 && !IsInUse((SDL_AudioDeviceID)s_left)) s_left = 0;
        return s_left != 0;
    }

    /// <summary>Starts SDL's sound system anew, or tries to every few seconds. Meanwhile, time passes for the mixer.</summary>
    void Renew(Mixer mixer)
    {
        Close();
        var now = Stopwatch.GetTimestamp();
        mixer.Advance((long)(Stopwatch.GetElapsedTime(_mixedUntil, now).TotalSeconds * Mixer.Rate));
        _mixedUntil = now;
        if (now >= _nextTry && !TryOpen()) _nextTry = Stopwatch.GetTimestamp() + s_patience;
    }
}
