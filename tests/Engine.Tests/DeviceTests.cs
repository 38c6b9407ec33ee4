/*
 * Checks how the host turns the state of the window into notices for components, which exit code
 * it keeps, and what DeviceFacts reports without real hardware behind it. The tests change a
 * NoWindow, run frames so that the host notices, and read the list a Listener has filled.
 */
using Engine.Devices;
using Engine.Objects;
using Testing;
using Xunit;

namespace Engine.Tests;

public sealed class DeviceTests : Headless
{
    /// <summary>
    /// A field initializer runs before the base constructor, so the window exists even if Options
    /// is read there.
    /// </summary>
    readonly NoWindow _window = new() { Language = "zh-TW" };

    protected override HostOptions Options => base.Options with { Window = _window };

    sealed class Listener : Behaviour
    {
        public readonly List<string> Notices = [];

        protected internal override void OnPause(bool paused) => Notices.Add("pause " + paused);
        protected internal override void OnFocus(bool focused) => Notices.Add("focus " + focused);
        /// <summary>
        /// Records IsQuitting too, because it must already be true when the notice arrives.
        /// </summary>
        protected internal override void OnQuit() => Notices.Add("quit " + Host.IsQuitting);
        protected override void OnDestroy() => Notices.Add("destroy");
    }

    /// <summary>
    /// Notices tell of changes, not of states: two frames in the minimised window give one pair.
    /// Pause comes before focus although the test sets Focused first. A close request just sets
    /// QuitRequested; after Stop the list ends with quit and then destroy.
    /// </summary>
    [Fact]
    public void The_windows_state_becomes_notices()
    {
        var notices = new SceneObject("listener").Add<Listener>().Notices;
        Frame();
        _window.Focused = false;
        _window.Minimised = true;
        Frames(2);
        _window.Focused = true;
        _window.Minimised = false;
        Frame();
        _window.CloseRequested = true;
        Frame();
        Assert.True(Host.QuitRequested);
        Host.Stop();
        Assert.Equal(["pause True", "focus False", "pause False", "focus True", "quit True", "destroy"], notices);
    }

    /// <summary>
    /// A later Quit without a code must not replace the failure code 1.
    /// </summary>
    [Fact]
    public void A_later_end_hides_no_failure()
    {
        Host.Quit(1);
        Host.Quit();
        Assert.Equal(1, Host.ExitCode);
    }

    [Fact]
    public void No_figure_makes_the_machine_weak()
    {
        // The zh-TW of the window decides this name. Below, an unknown code falls back to English,
        // and de-AT gives German because the region isn't needed there.
        Assert.Equal("ChineseTraditional", DeviceFacts.Language);
        Assert.Equal(["English", "German", "Chinese", "ChineseSimplified"],
            new[] { "xx", "de-AT", "zh", "zh-CN" }.Select(Languages.NameOf));
        // Figures that can't be found out must still be above zero, so that code which compares
        // them with a minimum doesn't take the machine for a weak one.
        Assert.True(DeviceFacts.SystemMemory > 0 && DeviceFacts.GraphicsMemory > 0 && DeviceFacts.ProcessorFrequency > 0);
        foreach (var text in new[] { DeviceFacts.ProcessorType, DeviceFacts.SystemName, DeviceFacts.Model, DeviceFacts.Name,
            DeviceFacts.Id }) Assert.NotEqual("", text);
    }
}
