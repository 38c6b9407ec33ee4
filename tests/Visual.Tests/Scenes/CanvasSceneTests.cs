/*
 * Holds one test in an abstract base, which xUnit does not run by itself; each sealed class below
 * inherits it and supplies a screen size. That size is part of the picture's name, such as
 * canvas-1334x750, so each shape has its own reference.
 */
using Engine.Devices;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

/// <summary>The scene "canvas" on screens of three shapes.</summary>
public abstract class CanvasSceneTests(int width, int height) : Drawn(width, height)
{
    [Fact]
    public void All_of_it_fits_the_screen()
    {
        Sample.Open("canvas");
        Frames(3);
        Check($"canvas-{Screen.Width}x{Screen.Height}");
    }
}

public sealed class DesignedCanvasSceneTests() : CanvasSceneTests(1334, 750);
public sealed class NarrowCanvasSceneTests() : CanvasSceneTests(1024, 768);
public sealed class WideCanvasSceneTests() : CanvasSceneTests(2400, 1080);
