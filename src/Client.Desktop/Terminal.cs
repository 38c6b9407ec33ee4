using System.Runtime.InteropServices;

namespace Client.Desktop;

/// <summary>
/// The terminal that the program was started in. On Windows, a program that opens no console of its own isn't connected to one either, so
/// it has to join that of the program which started it.
/// </summary>
static partial class Terminal
{
    const int ParentProcess = -1, DiskFile = 1, Pipe = 3;

    /// <summary>Input, output and errors, by their numbers on Windows.</summary>
    static readonly int[] s_streams = [-10, -11, -12];

    /// <summary>Whether nobody can read what the program prints, as after a double click on Windows.</summary>
    public static bool IsMissing => Console.OpenStandardError() == Stream.Null;

    /// <summary>Call it before anything is printed: .NET opens the console's streams at their first use, and keeps them.</summary>
    public static void Join()
    {
        if (!OperatingSystem.IsWindows()) return;
        var given = Array.ConvertAll(s_streams, GetStdHandle);
        if (!AttachConsole(ParentProcess)) return;
        // Joining may connect all streams to the console, also those that lead to a file or to another program.
        for (var i = 0; i < given.Length; i++)
            if (GetFileType(given[i]) is DiskFile or Pipe) SetStdHandle(s_streams[i], given[i]);
    }

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int process);

    [LibraryImport("kernel32")]
    private static partial nint GetStdHandle(int stream);

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool SetStdHandle(int stream, nint handle);

    [LibraryImport("kernel32")]
    private static partial int GetFileType(nint handle);
}
