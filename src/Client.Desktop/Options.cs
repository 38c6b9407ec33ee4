using System.Globalization;
using Engine;
using Engine.Scenes;

namespace Client.Desktop;

/// <summary>What the command line asks for.</summary>
sealed class Options
{
    sealed record Known(string Name, string Value, string Does, Func<Options, string, bool> Set);

    static readonly Known[] s_known =
    [
        new("--scene", "NAME", "opens a test scene in place of the game", static (o, v) => Scene.Names.Contains(o.SceneName = v)),
        new("--headless", "", "no window; frames don't wait for real time, unless the scene asks for it", static (o, _) => o.Headless = true),
        new("--screenshot", "FILE", "writes a picture of the window as PNG, then ends", static (o, v) => (o.Screenshot = v) != ""),
        new("--after", "SECONDS", "when the picture is taken; 1 if not said", static (o, v) =>
            double.TryParse(v, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out o._after)),
        new("--size", "WxH", "the window's size in pixels", static (o, v) =>
            v.Split('x') is [var w, var h] && IsNumber(w, 1, 16384, out o._width) && IsNumber(h, 1, 16384, out o._height)),
        new("--language", "NAME", "the language that the system reports", static (o, v) => Languages.Names.Contains(o.Language = v)),
        new("--data", "FOLDER", "where the client keeps its files", static (o, v) => (o.Data = v) != ""),
        new("--server", "HOST:PORT", "another game server than the sample one", static (o, v) =>
            (o.Server = v).LastIndexOf(':') is > 0 and var colon && IsNumber(v[(colon + 1)..], 1, 65535, out _)),
        new("--web", "ADDRESS", "where the sample server answers over HTTP", static (o, v) => Uri.IsWellFormedUriString(o.Web = v, UriKind.Absolute)),
        new("--help", "", "prints this", static (o, _) => o.Help = true),
    ];

    int _width = 1334, _height = 750;
    double _after = 1;

    /// <summary>The test scene that was added last, until the game itself starts.</summary>
    public string SceneName { get; private set; } = "tables";
    public bool Headless { get; private set; }
    public string? Screenshot { get; private set; }
    public double After => _after;
    public int Width => _width;
    public int Height => _height;
    public string? Language { get; private set; }
    public string? Data { get; private set; }
    public string? Server { get; private set; }
    public string? Web { get; private set; }
    public bool Help { get; private set; }

    /// <summary>A picture is taken at a moment of the scene's own time, so it looks the same on a slow machine.</summary>
    public HostOptions ForHost => new() { ManualClock = Headless || Screenshot != null, DataFolder = Data, Language = Language };

    static string Usage =>
        "Options:\n" + string.Concat(s_known.Select(k => $"  {k.Name + " " + k.Value,-20} {k.Does}\n"))
        + $"Scenes: {string.Join(", ", Scene.Names)}\nLanguages: {string.Join(", ", Languages.Names)}";

    /// <summary>Null if there is nothing to run: help was asked for and given, or an option is wrong.</summary>
    public static Options? Read(string[] arguments, out int exitCode)
    {
        exitCode = 0;
        try
        {
            var options = Parse(arguments);
            if (!options.Help) return options;
            Console.WriteLine(Usage);
        }
        catch (FormatException e)
        {
            Console.Error.WriteLine($"{Usage}\n{e.Message}");
            exitCode = 2;
        }
        return null;
    }

    /// <summary>Fails with a FormatException that says what is wrong.</summary>
    public static Options Parse(string[] arguments)
    {
        var options = new Options();
        for (var i = 0; i < arguments.Length; i++)
        {
            var known = Array.Find(s_known, k => k.Name == arguments[i]) ?? throw new FormatException($"There is no option '{arguments[i]}'.");
            var value = "";
            if (known.Value != "" && ++i == arguments.Length) throw new FormatException($"{known.Name} needs a value: {known.Value}.");
            if (known.Value != "") value = arguments[i];
            if (!known.Set(options, value)) throw new FormatException($"{known.Name} {known.Value} can't be '{value}'.");
        }
        if (options.Headless && options.Screenshot != null) throw new FormatException("--screenshot needs a window, so it can't go with --headless.");
        return options;
    }

    static bool IsNumber(string text, int least, int greatest, out int number) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number) && number >= least && number <= greatest;
}
