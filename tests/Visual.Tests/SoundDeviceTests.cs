using Engine.Desktop;
using Engine.Sounds;
using SDL;
using Xunit;

namespace Visual.Tests;

public sealed class SoundDeviceTests : Drawn
{
    /// <summary>SDL's dummy driver consumes samples like a sound card. Half a second is far more than the device's queue holds.</summary>
    [Fact]
    public void The_device_keeps_taking_samples_from_the_mixer()
    {
        UseDriver("dummy"u8);
        using var device = DesktopSound.Open();
        Assert.Equal("dummy", SDL3.SDL_GetCurrentAudioDriver());
        var mixed = 0;
        device.Start(new Mixer { Tap = samples => Interlocked.Add(ref mixed, samples.Length / 2) });
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref mixed) > Mixer.Rate / 2, 60_000));
    }

    /// <summary>A device that is still in use goes on taking samples when it has left.</summary>
    [Fact]
    public unsafe void Sound_comes_back_with_the_sound_server()
    {
        UseDriver("dummy"u8);
        using var device = DesktopSound.Open();
        device.Start(new Mixer());
        UseDriver("gone"u8);
        using var devices = SDL3.SDL_GetAudioPlaybackDevices()!;
        var left = new SDL_Event { adevice = new() { type = SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED, which = devices[0] } };
        SDL3.SDL_PushEvent(&left);
        Assert.True(SpinWait.SpinUntil(static () => SDL3.SDL_GetCurrentAudioDriver() == null, 60_000));
        UseDriver("dummy"u8);
        Assert.True(SpinWait.SpinUntil(static () => SDL3.SDL_GetCurrentAudioDriver() == "dummy", 60_000));
    }

    static void UseDriver(ReadOnlySpan<byte> name) =>
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_AUDIO_DRIVER, name, SDL_HintPriority.SDL_HINT_OVERRIDE);
}
