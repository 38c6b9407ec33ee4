using System.Globalization;
using Client.App;
using Engine;
using Engine.Desktop;
using Engine.Devices;

namespace Client.Desktop;

/// <summary>What the command line asks for.</summary>
sealed class Options
{
    /// <summary>Width for each height, of the narrowest and the widest screen for which the game can be laid out.</summary>
    const float Narrowest = 5f / 4, Widest = 8f / 3;

    /// <summary>The name of a published game's data folder. With another one, all players would begin anew.</summary>
    const string PublishedFolder = "Quillarbet";

    static readonly string[] s_levels = ["low", "medium", "high"];

    readonly string[] _scenes;
    readonly Option[] _known;
    int _width = 1334, _height = 750, _level = -1;
    double _after = 1;
    bool _wantsHelp, _namesScene;

    /// <summary>A program that wraps the client names the scenes that it can open, and may add options of its own.</summary>
    public Options(string[] scenes, params Option[] more)
    {
        _scenes = scenes;
        _known =
        [
            new("--scene", "NAME", "opens this scene in place of the game", scenes.Contains, OpenScene),
            new("--headless", "no window; frames don't wait for real time, unless the scene asks for it", () => Headless = true),
            new("--screenshot", "FILE", "writes a picture of the window as PNG, then ends", v => v != "", v => Screenshot = v),
            new("--after", "SECONDS", "when the picture is taken; 1 if not said", v =>
                double.TryParse(v, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out _after)),
            new("--size", "WxH", "the window's size in pixels; that of the last time if not said", SetSize),
            new("--level", "low|medium|high", "holds the device level for this run; high for a screenshot, if not said",
                s_levels.Contains, v => _level = Array.IndexOf(s_levels, v)),
            new("--language", "NAME", "the language that the system reports",
                v => LanguageNamed(v) != null, v => Language = LanguageNamed(v)),
            new("--data", "FOLDER", "where the client keeps its files", v => v != "", v => Data = v),
            new("--server", "HOST:PORT", "another game server than the sample one",
                v => LocalHost.TryParse(v, out _, out _), v => Server = v),
            new("--web", "ADDRESS", "where that server answers over HTTP",
                v => Uri.IsWellFormedUriString(v, UriKind.Absolute), v => Web = v),
            new("--event-port", "N", "the UDP port of the event collector",
                v => IsNumber(v, 1, 65535, out _), v => EventPort = int.Parse(v, CultureInfo.InvariantCulture)),
            new("--link", "ADDRESS", "a link into the game: \"quillarbet://open?action=mail\"", v => v.Contains('?'), v => Link = v),
            .. more,
            new("--help", "prints this", () => _wantsHelp = true),
        ];
    }

    public string SceneName { get; private set; } = "start";

    /// <summary>Whether a player has started the game, and not a developer one of its scenes, or a machine.</summary>
    public bool IsPlayed => !_namesScene && !IsUnattended;

    /// <summary>Whether nobody watches and plays: there is no window, or it is only for a picture.</summary>
    public bool IsUnattended => Headless || Screenshot != null;

    public bool Headless { get; private set; }
    public string? Screenshot { get; private set; }
    public double After => _after;
    public int Width => _width;
    public int Height => _height;

    /// <summary>Whether the window has exactly this size. Otherwise this is the size for which the game is designed.</summary>
    public bool IsSized { get => field || IsUnattended; private set; }

    /// <summary>
    /// The size for which the game lays itself out in this window: that of the design, with as much width or height added as the window
    /// has room for. A window of an extreme shape keeps dark bars.
    /// </summary>
    public (int Width, int Height) LayoutIn(IWindow window)
    {
        if (IsSized) return (window.Width, window.Height);
        if (window.Width <= 0 || window.Height <= 0) return (Screen.Width, Screen.Height);          // of some minimised ones
        var shape = Math.Clamp((float)window.Width / window.Height, Narrowest, Widest);
        return shape * Height > Width
            ? ((int)MathF.Round(shape * Height), Height)
            : (Width, (int)MathF.Round(Width / shape));
    }

    /// <summary>
    /// The device level to hold, from 0 for low; null lets the game choose. A screenshot is taken at the high level, because the game
    /// chooses the low one for a virtual screen, which has no graphics card.
    /// </summary>
    public int? Level
    {
        get
        {
            if (_level >= 0) return _level;
            return Screenshot != null ? Array.IndexOf(s_levels, "high") : null;
        }
    }

    public string? Language { get; private set; }
    /// <summary>Null means the folder "data" of the repository. A published program has its place among the user's own files.</summary>
    public string? Data { get; set; } = Installation.IsPublished
        ? Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            PublishedFolder)
        : null;

    public string? Link { get; private set; }
    public string? Server { get; private set; }
    public string? Web { get; private set; }
    public int? EventPort { get; private set; }

    /// <summary>A screenshot is taken by the scene's own clock, so it looks the same on a slow machine.</summary>
    public HostOptions ForHost => new() { ManualClock = IsUnattended, DataFolder = Data, Language = Language };

    string Usage =>
        "Options:\n" + string.Concat(_known.Select(k => $"  {k.Name + " " + k.Value,-24} {k.Does}\n"))
        + $"Scenes: {string.Join(", ", _scenes)}\nLanguages: {string.Join(", ", Languages.Names)}";

    /// <summary>Returns false if there is nothing to run: it has printed the help, or what is wrong with an option.</summary>
    public bool Read(string[] arguments, out int exitCode)
    {
        exitCode = 0;
        Terminal.Join();
        try
        {
            Parse(arguments);
            if (!_wantsHelp) return true;
            Console.WriteLine(Usage);
        }
        catch (FormatException e)
        {
            Console.Error.WriteLine($"{Usage}\n{e.Message}");
            if (Terminal.IsMissing) ErrorBox.Show(Player.Title, e.Message);
            exitCode = 2;
        }
        return false;
    }

    /// <summary>Fails with a FormatException that says what is wrong.</summary>
    public void Parse(string[] arguments)
    {
        for (var i = 0; i < arguments.Length; i++)
        {
            var known = Array.Find(_known, k => k.Name == arguments[i])
                ?? throw new FormatException($"There is no option '{arguments[i]}'.");
            var value = "";
            if (known.Value != "" && ++i == arguments.Length) throw new FormatException($"{known.Name} needs a value: {known.Value}.");
            if (known.Value != "") value = arguments[i];
            if (!known.Set(value)) throw new FormatException($"{known.Name} {known.Value} can't be '{value}'.");
        }
        if (Headless && Screenshot != null) throw new FormatException("--screenshot needs a window, so it can't go with --headless.");
    }

    public static bool IsPort(string text, out int port) => IsNumber(text, 0, 65535, out port);

    static string? LanguageNamed(string text) =>
        Languages.Names.FirstOrDefault(name => name.Equals(text, StringComparison.OrdinalIgnoreCase));

    void OpenScene(string name)
    {
        SceneName = name;
        _namesScene = true;
    }

    bool SetSize(string text)
    {
        if (text.Split('x') is not [var width, var height]) return false;
        if (!IsNumber(width, 1, 16384, out _width) || !IsNumber(height, 1, 16384, out _height)) return false;
        IsSized = true;
        return true;
    }

    static bool IsNumber(string text, int least, int greatest, out int number) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number) && number >= least && number <= greatest;
}
