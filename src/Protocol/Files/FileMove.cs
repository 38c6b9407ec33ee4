namespace Protocol.Files;

/// <summary>
/// Puts a finished file in its place. On Windows, nobody can rename or replace a file that another program has open, and virus scanners
/// open every new one for some milliseconds. The engine compiles this file, too, since it doesn't refer to this project.
/// </summary>
static class FileMove
{
    const int HeldOnWindows = unchecked((int)0x80070020);

    /// <summary>In milliseconds. The main thread may be among those that wait.</summary>
    const int Patience = 500;

    /// <summary>Replaces a file that is there. A file that is held on Windows is tried again; all else fails at once.</summary>
    public static void Replace(string source, string target)
    {
        if (OperatingSystem.IsWindows() && SpinWait.SpinUntil(() => HasMoved(source, target), Patience)) return;
        Move(source, target);
    }

    static bool HasMoved(string source, string target)
    {
        try
        {
            Move(source, target);
            return true;
        }
        catch (Exception error) when (error.HResult == HeldOnWindows || error is UnauthorizedAccessException && MayWrite(target))
        {
            return false;
        }
    }

    /// <summary>Tells a target that is held from one that nobody may replace: Windows has the same error for both.</summary>
    static bool MayWrite(string path)
    {
        try
        {
            File.OpenHandle(path, FileMode.Open, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete).Dispose();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.HResult == HeldOnWindows;
        }
    }

    [System.Diagnostics.CodeAnalysis.SuppressMessage("ApiDesign", "RS0030", Justification = "All others call Replace")]
    static void Move(string source, string target) => File.Move(source, target, overwrite: true);
}
