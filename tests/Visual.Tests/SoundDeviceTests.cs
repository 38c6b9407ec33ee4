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
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        using var device = DesktopSound.Open();
        Assert.NotNull(device);
        var mixed = 0;
        device.Start(new Mixer { Tap = samples => Interlocked.Add(ref mixed, samples.Length / 2) });
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref mixed) > Mixer.Rate / 2, 60_000));
    }
}
