using FFMpegCore;

namespace Engine.Videos;

/// <summary>
/// Finds ffmpeg and ffprobe. Give the options to every call of FFMpegCore: without them it also takes programs and settings from
/// the current directory, where downloaded scripts may be able to write.
/// </summary>
static class FilmPrograms
{
    /// <summary>The program's whole path, from the absolute folders of PATH; null if it isn't installed.</summary>
    public static string? Find(string program)
    {
        var file = OperatingSystem.IsWindows() ? program + ".exe" : program;
        return (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Where(Path.IsPathFullyQualified)
            .Select(folder => Path.Combine(folder, file)).FirstOrDefault(File.Exists);
    }

    /// <summary>Throws if the program isn't installed.</summary>
    public static FFOptions OptionsFor(string program) => new()
    {
        BinaryFolder = Path.GetDirectoryName(Find(program)) ?? throw new FileNotFoundException($"The program {program} isn't installed"),
    };
}
