/*
 * Runs the scene "objects" for 180 frames and compares it with its picture.
 */
using Engine.Scenes;
using Xunit;

namespace Visual.Tests;

public sealed class ObjectsSceneTests() : Drawn(1334, 750)
{
    [Fact]
    public void ThePicturesAreOnTheirWay()
    {
        Scene.Open("objects");
        Frames(180);
        Check("objects");
    }
}
