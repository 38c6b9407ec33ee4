using System.Globalization;
using System.Text;
using Engine;
using Protocol.Files;

namespace Client.Desktop;

/// <summary>
/// Takes all that a player's run prints to a file, with the time of day, until it is disposed of. The terminal shows only what goes to
/// Console.Error, and the errors. A full file, and that of the run before, becomes NAME.old, so that the folder stays small. Thread-safe.
/// </summary>
sealed class PlayerLog : TextWriter
{
    const int LargestFile = 4 << 20;

    readonly TextWriter _output = Console.Out, _terminal = Console.Error;
    readonly Lock _gate = new();
    readonly string _path;
    StreamWriter? _file;
    bool _isInLine;

    /// <summary>Why lines have been lost since the last one that reached the file; null if none has.</summary>
    string? _loss;

    public PlayerLog(string path)
    {
        _path = path;
        Open();
        Console.SetOut(this);
        Console.SetError(new Shown(this));
        Log.Output = this;
        Log.Written += ShowFailure;
    }

    public override Encoding Encoding => Encoding.UTF8;

    public override void Write(char value) => Write([value]);

    public override void Write(string? value) => Write(value.AsSpan());

    public override void WriteLine(string? value) => Write($"{value}{NewLine}");

    public override void Write(char[] buffer, int index, int count) => Write(buffer.AsSpan(index, count));

    public override void Write(ReadOnlySpan<char> text)
    {
        lock (_gate)
        {
            if (_file == null || text.IsEmpty) return;
            try
            {
                if (_loss != null) TellLoss(_file);
                if (!_isInLine) _file.Write(Time);
                _file.Write(text);
                _isInLine = text[^1] != '\n';
                if (_file.BaseStream.Length < LargestFile) return;
                EndFile();
                Open();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The disk is full, for example. The game finds out by itself when it saves, and tells the player.
                _loss = error.Message;
            }
        }
    }

    static string Time => string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss} ");

    void TellLoss(StreamWriter file)
    {
        file.Flush();                   // fails as long as there is no room
        file.WriteLine($"{(_isInLine ? NewLine : "")}{Time}Lines are missing here, because the log couldn't be written: {_loss}");
        _isInLine = false;
        _loss = null;
    }

    protected override void Dispose(bool disposing)
    {
        Log.Written -= ShowFailure;
        Log.Output = _terminal;
        Console.SetError(_terminal);
        Console.SetOut(_output);
        lock (_gate) EndFile();
        base.Dispose(disposing);
    }

    void EndFile()
    {
        var closing = _file;
        _file = null;
        try
        {
            closing?.Dispose();
        }
        catch (IOException)
        {
            // The last lines had no room.
        }
    }

    void Open()
    {
        if (File.Exists(_path)) WholeFile.Replace(_path, _path + ".old");
        _file = new StreamWriter(_path) { AutoFlush = true };
    }

    void ShowFailure(LogLine line)
    {
        if (line.IsFailure) _terminal.Write($"{line}{NewLine}");
    }

    /// <summary>Writes both to the terminal and to the file. A count that the terminal writes over is none of the file's lines.</summary>
    sealed class Shown(PlayerLog log) : TextWriter
    {
        public override Encoding Encoding => Encoding.UTF8;

        public override void Write(char value) => Write(value.ToString());

        public override void Write(string? value)
        {
            log._terminal.Write(value);
            if (value?.EndsWith('\r') != true) log.Write(value);
        }

        public override void WriteLine(string? value) => Write($"{value}{NewLine}");
    }
}
