/*
 * Checks the objects sample after a fixed 180 frames, with no sample server started.
 */
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class ObjectsSceneTests() : Drawn(1334, 750)
{
    [Fact]
    public void The_pictures_are_on_their_way()
    {
        Sample.Open("objects");
        Frames(180);
        Check("objects");
    }
}
