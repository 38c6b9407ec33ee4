namespace DevServer.Game;

/// <summary>Fault injection.</summary>
partial class GameServer
{
    /// <summary>The web server and the asset server take their faults from this list too.</summary>
    public FaultList Faults { get; } = new();

    /// <summary>Adds a fault in the format that Fault describes. Throws FormatException if the line is invalid.</summary>
    public void AddFault(string line) => Faults.Add(line);

    Fault? TakeFault(string command, bool refusing = false) =>
        Faults.Take(fault => !fault.IsForAssets && fault.Kind == "refuse" == refusing && fault.Names(command));
}
