namespace DevServer.Game;

/// <summary>The faults that are switched on. Game server, web server and asset server share one list. Any thread may call.</summary>
public sealed class FaultList
{
    const int Most = 1000;

    readonly Lock _gate = new();
    readonly List<Fault> _faults = [];

    /// <summary>Adds a fault given in the syntax of Fault. Throws FormatException for a bad line.</summary>
    public void Add(string line)
    {
        var fault = Fault.Parse(line);
        lock (_gate)
        {
            if (_faults.Count == Most) throw new FormatException($"'{line}' isn't added: there are {Most} faults already");
            _faults.Add(fault);
        }
    }

    public void Clear()
    {
        lock (_gate) _faults.Clear();
    }

    /// <summary>The first fault that fits, which counts as used once; null when none does.</summary>
    public Fault? Take(Predicate<Fault> fits)
    {
        lock (_gate)
        {
            var fault = _faults.Find(fits);
            if (fault != null && --fault.Left == 0) _faults.Remove(fault);
            return fault;
        }
    }
}
