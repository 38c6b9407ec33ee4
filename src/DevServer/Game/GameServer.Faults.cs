namespace DevServer.Game;

/// <summary>Fault injection.</summary>
partial class GameServer
{
    /// <summary>Adds a fault in the format that Fault describes. Throws FormatException if the line is invalid.</summary>
    public void AddFault(string line)
    {
        var fault = Fault.Parse(line);
        lock (_gate) _faults.Add(fault);
    }

    public void ClearFaults()
    {
        lock (_gate) _faults.Clear();
    }

    public Fault? TakeWebFault(string command)
    {
        lock (_gate) return TakeFault(command, static f => f.IsForWeb);
    }

    Fault? TakeFault(string command, bool refusing = false) => TakeFault(command, f => !f.IsForWeb && f.Kind == "refuse" == refusing);

    Fault? TakeFault(string command, Predicate<Fault> fits)
    {
        var fault = _faults.Find(f => fits(f) && (f.Command == "*" || f.Command == command));
        if (fault != null && --fault.Left == 0) _faults.Remove(fault);
        return fault;
    }
}
