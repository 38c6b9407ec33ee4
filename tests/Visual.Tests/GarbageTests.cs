using Samples;
using Xunit;

namespace Visual.Tests;

public sealed class GarbageTests : Drawn
{
    /// <summary>Cameras, a skinned figure, an animator, particles and rays together.</summary>
    [Fact]
    public void Frames_make_none()
    {
        Sample.Open("drawing");
        Frames(60);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(1000);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
