namespace DevServer.Game;

/// <summary>Misbehaving on purpose.</summary>
partial class GameServer
{
    /// <summary>A line as Fault reads it. A FormatException tells what is wrong with it.</summary>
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
