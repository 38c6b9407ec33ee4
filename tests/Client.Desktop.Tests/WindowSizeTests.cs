using Client.Desktop;
using Engine.Desktop;
using Engine.Devices;
using Xunit;

namespace Client.Desktop.Tests;

public sealed class WindowSizeTests
{
    static readonly WindowSize s_design = new(1334, 750);

    [Theory]
    [InlineData("a usual screen", 1920, 1040, 1, null, 1334, 750)]
    [InlineData("a small laptop", 1366, 728, 1, null, 1165, 655)]
    [InlineData("a 4K screen without a scale", 3840, 2120, 1, null, 2640, 1484)]
    [InlineData("a 4K screen at 200 %", 3840, 2120, 2, null, 2668, 1500)]
    [InlineData("as it was left", 1920, 1040, 1, "1000 900 1", 1000, 900)]
    [InlineData("left on a larger screen", 1920, 1040, 1, "2668 1500 1", 1334, 750)]
    [InlineData("left on a screen at 100 %", 3840, 2120, 2, "1000 900 1", 2668, 1500)]
    [InlineData("left by a build that stored no scale", 3840, 2120, 2, "1100 900 0", 1100, 900)]
    public void A_window_opens_as_it_was_left_or_as_it_suits_the_screen(string what, int roomWidth, int roomHeight, float scale,
        string? last, int width, int height)
    {
        var left = last?.Split(' ').Select(int.Parse).ToArray();
        var size = WindowSize.ToOpen(left == null ? null : new WindowSize(left[0], left[1], Scale: left[2]), s_design,
            (roomWidth, roomHeight), scale);
        Assert.True(size == new WindowSize(width, height, Scale: scale), $"{what}: {size}");
    }

    [Theory]
    [InlineData(1334, 750, 1334, 750)]
    [InlineData(1920, 1080, 1334, 750)]
    [InlineData(3840, 2160, 1334, 750)]
    [InlineData(1920, 1173, 1334, 815)]         // maximised on a 16:10 screen
    [InlineData(2560, 1053, 1823, 750)]         // and on a 21:9 one
    [InlineData(800, 800, 1334, 1067)]          // the last two keep bars
    [InlineData(3840, 1080, 2000, 750)]
    public void The_game_fills_the_window_that_it_opens_in(int width, int height, int layoutWidth, int layoutHeight)
    {
        using var window = new NoWindow(width, height);
        Assert.Equal((layoutWidth, layoutHeight), new Options([]).LayoutIn(window));
        var sized = new Options([]);
        sized.Parse(["--size", $"{width}x{height}"]);
        Assert.Equal((width, height), sized.LayoutIn(window));
    }

    [Fact]
    public void The_last_size_is_kept_in_the_data_folder_and_a_broken_file_is_none()
    {
        var folder = Directory.CreateTempSubdirectory("client-test-").FullName;
        Assert.Null(LastWindow.Read(folder));
        var size = new WindowSize(1000, 900, IsMaximised: true);
        LastWindow.Keep(folder, size);
        Assert.Equal(size, LastWindow.Read(folder));
        var file = Assert.Single(Directory.GetFiles(folder));
        File.WriteAllText(file, """{"Width":1000,"Height":900,"IsMaximised":true}""");          // as older builds have written it
        Assert.Equal(size, LastWindow.Read(folder));
        File.WriteAllText(file, "{");
        Assert.Null(LastWindow.Read(folder));
        Directory.Delete(folder, recursive: true);
    }
}
