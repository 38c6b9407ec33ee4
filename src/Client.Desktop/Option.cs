namespace Client.Desktop;

/// <summary>
/// One option of the command line. Value names its argument in the help, or is empty; Set returns false for a wrong argument.
/// </summary>
sealed record Option(string Name, string Value, string Does, Func<string, bool> Set);
