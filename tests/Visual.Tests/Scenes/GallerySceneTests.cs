/*
 * Plays the gallery sample until its folder holds a file, then reads the first one back and wants
 * at least 100 distinct colours, which a blank picture can't give.
 */
using Engine.Drawing.Formats;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class GallerySceneTests() : Drawn(800, 450)
{
    [Fact]
    public void The_gallery_draws_the_frames_that_it_saves()
    {
        StartSampleServer("gallery");
        Sample.Open("gallery");
        PlayUntil(() => Directory.GetFiles(GalleryShow.Folder).Length > 0);
        var picture = PictureFile.Read(File.ReadAllBytes(Directory.GetFiles(GalleryShow.Folder)[0]))!;
        Assert.InRange(picture.Pixels.ToArray().Distinct().Count(), 100, int.MaxValue);
    }
}
