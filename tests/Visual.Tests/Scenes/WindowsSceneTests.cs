/*
 * Opens the windows sample, lets six frames pass and checks the picture under a name with the
 * screen's size, so each of the two sealed classes has a picture of its own.
 */
using Engine.Devices;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

/// <summary>The scene "windows" on screens of two shapes.</summary>
public abstract class WindowsSceneTests(int width, int height) : Drawn(width, height)
{
    [Fact]
    public void Windows_overlap_by_layer_and_depth()
    {
        StartSampleServer();
        Sample.Open("windows");
        Frames(6);
        Check($"windows-{Screen.Width}x{Screen.Height}");
    }
}

public sealed class DesignedWindowsSceneTests() : WindowsSceneTests(1334, 750);
public sealed class NarrowWindowsSceneTests() : WindowsSceneTests(1024, 768);
