/*
 * Plays a short film made with ffmpeg and checks pictures, sound, events and clean-up of the video
 * player. The film's lower half encodes the number of each picture in its red, which Shown turns
 * back into a number. The tests advance time by hand through Frame and Frames, apart from one that
 * follows the real clock. Prepared, Ended and logged warnings are gathered in _notices, whose
 * order and number most tests compare at the end.
 */
using System.Diagnostics;
using Engine.Devices;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Sounds;
using Engine.Tests.Sounds;
using Engine.Videos;
using Xunit;

namespace Engine.Tests.Videos;

public sealed class VideoPlayerTests : Listening
{
    /// <summary>
    /// One second at ten pictures a second, with a tone. The upper half is white; the lower half grows redder with each picture.
    /// Without ffmpeg, a test ends here as skipped.
    /// </summary>
    static readonly Lazy<byte[]> s_film = new(static () =>
    {
        // The Lazy keeps an exception thrown here, so later tests that ask for the film are
        // skipped as well, without another search.
        Assert.SkipWhen(FilmPrograms.Find("ffmpeg") == null, "ffmpeg is missing");
        var path = Path.Combine(Folders.Temporary, "made.mp4");
        // Below row 16 the red is 25 times the picture's number, from 0 to 225. Steps this wide
        // survive the lossy compression once Shown rounds. The faststart flag puts the index at
        // the front of the file, so a copy that is cut short still has it.
        using var ffmpeg = Process.Start("ffmpeg", ["-v", "error", "-f", "lavfi", "-i",
            "color=s=64x32:r=10:d=1,format=gbrp,geq=r='if(lt(Y,16),255,N*25)':g='255*lt(Y,16)':b='255*lt(Y,16)'",
            "-f", "lavfi", "-i", "sine=d=1", "-pix_fmt", "yuv420p", "-movflags", "faststart", path]);
        // The file is complete only when the program has ended.
        ffmpeg.WaitForExit();
        return File.ReadAllBytes(path);
    });

    readonly VideoPlayer _player = new SceneObject("screen").Add<VideoPlayer>();
    readonly List<string> _notices = [];

    public VideoPlayerTests()
    {
        _player.Prepared += () => _notices.Add("prepared");
        _player.Ended += () => _notices.Add("end");
        Log.Written += Hear;
    }

    public override void Dispose()
    {
        // The event is static: without this, a finished test would stay alive and go on hearing
        // the warnings of later ones.
        Log.Written -= Hear;
        base.Dispose();
    }

    void Hear(LogLine line)
    {
        if (line.Kind == LogKind.Warning) _notices.Add("warning");
    }

    /// <summary>
    /// Writes into this test's data folder, replacing a file of that name, and returns the full
    /// path.
    /// </summary>
    static string Save(string name, ReadOnlySpan<byte> content)
    {
        var path = Path.Combine(Folders.Data, name);
        File.WriteAllBytes(path, content);
        return path;
    }

    /// <summary>The number of the picture that the texture shows.</summary>
    int Shown => (int)Math.Round(_player.Texture!.Pixels[0].R / 25.0);

    /// <summary>Whether a process has this test's data folder in its command line. Only Linux tells.</summary>
    static bool DecoderRuns() => OperatingSystem.IsLinux() && Directory.EnumerateDirectories("/proc").Any(static process =>
    {
        try
        {
            return File.ReadAllText(process + "/cmdline").Contains(Folders.Data, StringComparison.Ordinal);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A process may end between listing and reading, may belong to someone else, or the
            // folder may be no process at all. None of these is a match.
            return false;
        }
    });

    [Fact]
    public void A_new_address_is_prepared_once_and_each_pass_ends_once()
    {
        // The name holds a space and "%fe", which would read as an escape in a web address. It
        // must be taken as it stands.
        _player.Address = Save("story%ferry one.mp4", s_film.Value);
        _player.Loop = true;
        Frames(2);
        // The film is ready and shows its first picture, although nobody called Play.
        Assert.Equal((true, false, 10L, 10.0, 0), (_player.IsPrepared, _player.IsPlaying, _player.FrameCount, _player.FrameRate, Shown));
        Assert.True(_player.Texture!.Pixels[^1].G > 240, "The last row is the top one");

        _player.Play();
        Frame(0.55);
        // At ten pictures a second, 0.55 seconds lie within picture 5.
        Assert.Equal((5L, 5), (_player.Frame, Shown));
        Assert.InRange(Level(), 0.05, 0.2);
        _player.Pause();
        Frame(5);
        // Five seconds would have run through the whole film; paused, it stands at picture 6 and
        // is silent.
        Assert.Equal((6, 0f), (Shown, Level()));

        _player.Speed = 2;
        _player.Play();
        // At double speed this is 0.6 seconds of film, or six pictures. From picture 6 that leads
        // past the end to picture 2 of the next pass, which gives the first "end".
        Frame(0.3);
        Assert.Equal(2, Shown);
        _player.Loop = false;
        // 1.8 seconds of film, more than what is left. Without the loop it stops on its last
        // picture, with the second "end".
        Frames(3, 0.3);
        Assert.Equal((false, 9, 0f), (_player.IsPlaying, Shown, Level()));
        _player.Play();
        Frames(2, 0.16);
        // Play after the end starts over. Picture 3 is what one frame of 0.16 seconds gives at
        // double speed; the other frame goes into the new start.
        Assert.Equal(3, Shown);
        Assert.Equal(["prepared", "end", "end"], _notices);
    }

    [Fact]
    public void In_a_minimised_window_a_film_waits_and_no_sound_is_heard()
    {
        var window = (NoWindow)Host.Window;
        var music = new SceneObject("music").Add<SoundSource>();
        music.Clip = TestSounds.Steady(1);
        music.Loop = true;
        music.Play();
        _player.Address = Save("film.mp4", s_film.Value);
        _player.Play();
        Frame();
        Frame(0.35);
        window.Minimised = true;
        // A frame without time lets the player notice the window's new state before the seconds
        // below pass.
        Frame(0);
        Frames(3, 1);
        // The film does not loop, so these three seconds would have ended it had it not waited.
        Assert.Equal((true, 3, 0f), (_player.IsPlaying, Shown, Level()));
        window.Minimised = false;
        Frame(0);
        Frame(0.2);
        // It goes on from 0.35 seconds, and 0.2 more make 0.55, which is picture 5.
        Assert.Equal((true, 5), (_player.IsPlaying, Shown));
        // Higher bounds than for the film's tone alone, because the music is heard again too.
        Assert.InRange(Level(), 0.4, 0.8);
    }

    [Fact]
    public void What_one_player_knows_of_a_film_serves_the_next_until_the_file_changes()
    {
        var path = Save("twice.mp4", s_film.Value);
        _player.Address = path;
        // Lets the first player learn about the film before the second one asks for it.
        Frame();
        var second = new SceneObject("second").Add<VideoPlayer>();
        second.Target = new RenderTexture(128, 64);
        second.Address = path;
        second.Play();
        Frames(2, 0.45);
        Assert.Equal((10L, 4), (second.FrameCount, (int)Math.Round(second.Texture!.Pixels[0].R / 25.0)));
        Assert.InRange(Level(), 0.05, 0.2);

        File.WriteAllText(path, "no film");
        // Moves the time well away from the first writing, so that the change shows even where
        // file times are coarse.
        File.SetLastWriteTimeUtc(path, DateTime.UtcNow.AddSeconds(5));
        var third = new SceneObject("third").Add<VideoPlayer>();
        third.Address = path;
        Frame();
        Assert.Equal((0L, "warning"), (third.FrameCount, _notices[^1]));
    }

    [Fact]
    public void A_clip_fills_the_target_and_stopping_leaves_neither_process_nor_file()
    {
        // Neither the size nor the proportions of the film, which is 64 by 32, so its pictures
        // must be scaled to fit.
        _player.Target = new RenderTexture(640, 480);
        _player.Clip = new VideoClip(s_film.Value);
        _player.Play();
        Frames(2, 0.45);
        Assert.Same(_player.Target, _player.Texture);
        // DecoderRuns can be true on Linux alone, hence the comparison with the system.
        Assert.Equal((4, OperatingSystem.IsLinux()), (Shown, DecoderRuns()));
        _player.Stop();
        // The process ends in its own time, so this polls. Elsewhere than on Linux just the file
        // is checked.
        Assert.True(SpinWait.SpinUntil(static () => !DecoderRuns() && Directory.GetFiles(Folders.Temporary, "film-*").Length == 0, 30_000));

        _player.Play();
        Frame();
        // Stopping the host in the middle of a film must end the decoder too, without a call to
        // the player.
        Host.Stop();
        Assert.True(SpinWait.SpinUntil(static () => !DecoderRuns(), 30_000));
    }

    [Fact]
    public void On_the_real_clock_a_film_moves_on_and_ends()
    {
        Clock.FollowRealTime();
        _player.Address = Save("film.mp4", s_film.Value);
        _player.Speed = 2;
        _player.Loop = true;
        _player.Play();
        Assert.True(SpinWait.SpinUntil(() =>
        {
            // The condition itself runs the frames. It asks for a picture after the first as well,
            // which shows that the loop went on after the end.
            Host.RunFrame();
            return _notices.Contains("end") && Shown > 0;
        }, 60_000));
        // How many passes end before the condition holds depends on the machine, so repeats are
        // dropped.
        Assert.Equal(["prepared", "end"], _notices.Distinct());
    }

    /// <summary>A socket's path has at most 104 bytes on some systems.</summary>
    [Fact]
    public void A_film_plays_however_long_the_path_of_the_temporary_folder_is()
    {
        const string Variable = "TMPDIR";
        var before = Environment.GetEnvironmentVariable(Variable);
        // Saved before the variable changes, so that making the film does not depend on the long
        // path.
        var film = Save("film.mp4", s_film.Value);
        try
        {
            // The folder's name alone has 100 characters, which takes any path below it over the
            // limit.
            var folder = Directory.CreateDirectory(Path.Combine(Folders.Data, new string('x', 100)));
            Environment.SetEnvironmentVariable(Variable, folder.FullName);
            _player.Address = film;
            _player.Prepared += _player.Play;
            // 2.4 seconds in all, enough for preparing and for the film's one second.
            Frames(12, 0.2);
        }
        finally
        {
            Environment.SetEnvironmentVariable(Variable, before);
        }
        Assert.Equal(["prepared", "end"], _notices);
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("damaged")]
    [InlineData("cut short")]
    [InlineData("play list")]
    [InlineData("outside")]
    [InlineData("network")]
    [InlineData("no ffmpeg")]
    public void A_film_that_cannot_be_played_gives_one_warning_and_one_end(string fault)
    {
        // Comes before PATH is changed, since making the film needs ffmpeg.
        var good = Save("good.mp4", s_film.Value);
        // Lies beside the data folder, yet its path begins with the same text. A mere comparison
        // of beginnings would take it for a file inside.
        var outside = Folders.Data + "-outside.mp4";
        var programs = Environment.GetEnvironmentVariable("PATH");
        try
        {
            // The file exists and is whole, so nothing but its place can be the reason for the
            // refusal.
            File.Copy(good, outside);
            if (fault == "no ffmpeg") Environment.SetEnvironmentVariable("PATH", Folders.Data);
            _player.Address = fault switch
            {
                "missing" => good + "x",
                "damaged" => Save("bad.mp4", s_film.Value.AsSpan(100)),
                "cut short" => Save("bad.mp4", s_film.Value.AsSpan(0, s_film.Value.Length * 2 / 3)),
                "play list" => Save("bad.mp4", "ffconcat version 1.0\nfile good.mp4\n"u8),
                "outside" => Path.Combine(Folders.Data, "..", Path.GetFileName(outside)),
                "network" => "http://127.0.0.1:9/film.mp4",
                _ => good,
            };
            // With the loop on, a film that fails must still end once and not begin again.
            _player.Loop = true;
            _player.Prepared += _player.Play;
            // Goes on long after the failure, so that a second warning or end would be noticed.
            Frames(12, 0.2);
        }
        finally
        {
            // The environment belongs to the whole process, so later tests need the old value
            // back.
            Environment.SetEnvironmentVariable("PATH", programs);
            File.Delete(outside);
        }
        // Sorted, because a film may fail before or after it is prepared. The next line checks
        // that the end came last.
        Assert.Equal(["end", "prepared", "warning"], _notices.Order());
        Assert.Equal(("end", false), (_notices[^1], _player.IsPlaying));
    }

    /// <summary>Scripts can write into the data folder, from which the game may have been started.</summary>
    [Fact]
    public void Programs_and_settings_in_the_current_directory_are_ignored()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "needs a shell script as program");
        if (OperatingSystem.IsWindows()) return;            // tells the compiler the same
        var directory = Environment.CurrentDirectory;
        var film = Save("good.mp4", s_film.Value);
        // Names the current directory as the place of the programs; a player that read it would
        // start the scripts below.
        Save("ffmpeg.config.json", """{ "BinaryFolder": "." }"""u8);
        // Each script leaves a file named after itself with ".ran" added, which proves that it was
        // started.
        foreach (var program in (string[])["ffmpeg", "ffprobe"])
            File.SetUnixFileMode(Save(program, "#!/bin/sh\ntouch \"$0.ran\"\n"u8), UnixFileMode.UserRead | UnixFileMode.UserExecute);
        try
        {
            Environment.CurrentDirectory = Folders.Data;
            _player.Address = film;
            _player.Prepared += _player.Play;
            Frames(12, 0.2);
        }
        finally
        {
            Environment.CurrentDirectory = directory;
        }
        Assert.Empty(Directory.GetFiles(Folders.Data, "*.ran"));
        // The film did play, so the real programs were found in spite of the scripts.
        Assert.Equal(["prepared", "end"], _notices);
    }
}
