using Engine.Objects;
using Engine.UI.Texts;

namespace Samples;

/// <summary>Prints what a test scene tells, and shows the last lines of it as long as the scene is there.</summary>
sealed class NewsText : Behaviour
{
    readonly List<string> _lines = [];

    [Setting] public int Lines { get; set; } = 12;

    public void Tell(string line)
    {
        Console.WriteLine(line);
        _lines.Add(line);
        if (this.IsAlive()) Require<Text>().Content = string.Join('\n', _lines.TakeLast(Lines));
    }
}
