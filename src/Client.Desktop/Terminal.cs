using System.Runtime.InteropServices;
using System.Text;
using Engine;

namespace Client.Desktop;

/// <summary>
/// The terminal that the program was started in, or the file that takes what it prints. On Windows, a program that opens no console of its
/// own isn't connected to one either, so it has to join that of the program which started it.
/// </summary>
static partial class Terminal
{
    const int ParentProcess = -1, DiskFile = 1, Pipe = 3;

    /// <summary>Output and errors, by their numbers on other systems, and the command that reads the flags of such a number.</summary>
    const int Output = 1, Errors = 2, ReadFlags = 1;

    /// <summary>Input, output and errors, by their numbers on Windows.</summary>
    static readonly int[] s_streams = [-10, -11, -12];

    /// <summary>Whether nobody can read what the program prints, as after a double click on Windows.</summary>
    public static bool IsMissing => Console.OpenStandardError() == Stream.Null || !WasGiven(Errors);

    /// <summary>
    /// Call it before anything is printed: .NET opens the console's streams at their first use, and keeps them. From then on, printing an
    /// error never fails.
    /// </summary>
    public static void Join()
    {
        if (OperatingSystem.IsWindows()) JoinParent();
        if (!WasGiven(Output)) Console.SetOut(TextWriter.Null);
        Console.SetError(WasGiven(Errors) ? new Forgiving(Console.Error) : TextWriter.Null);
        Log.Output = Console.Error;
    }

    /// <summary>
    /// Whether a stream was open when the program started. If it was closed, .NET has given its number to a file of its own, and whoever
    /// printed there would disturb that. Unlike a stream that was given, such a file has a flag: it closes when another program starts.
    /// </summary>
    static bool WasGiven(int stream) => OperatingSystem.IsWindows() || ReadFlagsOf(stream, ReadFlags) == 0;

    static void JoinParent()
    {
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

    [LibraryImport("libc", EntryPoint = "fcntl")]
    private static partial int ReadFlagsOf(int stream, int command);

    /// <summary>Leaves out what can't be printed: the terminal has been closed, or errors go to a file on a full disk.</summary>
    sealed class Forgiving(TextWriter stream) : TextWriter
    {
        public override Encoding Encoding => stream.Encoding;

        public override void Write(char value) => Write(value.ToString());

        public override void Write(string? value)
        {
            try
            {
                stream.Write(value);
            }
            catch (IOException)
            {
            }
        }

        public override void WriteLine(string? value) => Write($"{value}{NewLine}");
    }
}
