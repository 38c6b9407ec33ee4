/*
 * Checks that changed preferences reach their JSON file a second after the change or when the host
 * stops, and are read back at the next start. Frames move the time by hand, and stopping and
 * starting the host plays the part of a new run.
 */
using Engine.Devices;
using Testing;
using Xunit;

namespace Engine.Tests;

public sealed class PreferencesTests : Headless
{
    string Kept => Path.Combine(Options.DataFolder!, "preferences.json");

    [Fact]
    public void They_are_written_a_second_after_a_change_and_at_the_end()
    {
        Preferences.Set("level", 7);
        Preferences.Set("name", "Ana");
        // A value of the other type counts as missing: "name" holds text, so GetInt gives its
        // fallback 5.
        Assert.Equal((7, "Ana", 5, "none"), (Preferences.GetInt("level"), Preferences.GetText("name"), Preferences.GetInt("name", 5),
            Preferences.GetText("level", "none")));
        Frame(0.5);
        Assert.False(File.Exists(Kept));
        Frame(0.5);
        Assert.True(File.Exists(Kept));

        Preferences.Set("level", 8);
        Preferences.Remove("name");
        var id = DeviceFacts.Id;
        Host.Stop();
        Host.Start(Options);
        Assert.Equal((8, false, id), (Preferences.GetInt("level"), Preferences.Has("name"), DeviceFacts.Id));
    }

    [Fact]
    public void A_damaged_file_is_reported_and_replaced()
    {
        Host.Stop();
        File.WriteAllText(Kept, "{ \"level\": ");
        Expect("preferences.json' can't be read");
        Host.Start(Options);
        Preferences.Set("level", 1);
        Host.Stop();
        Assert.Equal("{\"level\":1}", File.ReadAllText(Kept));
    }
}
