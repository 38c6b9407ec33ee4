namespace Client.Desktop;

/// <summary>
/// One option of the command line. Value names its argument in the help, or is empty; Set returns false for a wrong argument.
/// </summary>
sealed record Option(string Name, string Value, string Does, Func<string, bool> Set)
{
    /// <summary>An option that keeps its argument if it is valid.</summary>
    public Option(string name, string value, string does, Func<string, bool> isValid, Action<string> keep)
        : this(name, value, does, text =>
        {
            if (!isValid(text)) return false;
            keep(text);
            return true;
        })
    {
    }

    /// <summary>A flag, which has no argument.</summary>
    public Option(string name, string does, Action turnOn)
        : this(name, "", does, _ =>
        {
            turnOn();
            return true;
        })
    {
    }
}
