namespace Engine.Inputs;

/// <summary>Up to 128 buttons or keys: which are held, and which changed in this frame.</summary>
struct Switches
{
    UInt128 _held, _down, _up;

    public readonly bool HaveChanged => (_down | _up) != 0;

    public readonly bool IsHeld(int index) => Has(_held, index);
    public readonly bool WentDown(int index) => Has(_down, index);
    public readonly bool WentUp(int index) => Has(_up, index);
    public readonly bool Changed(int index) => Has(_down | _up, index);

    /// <summary>Sets the held state. Auto-repeat of a held key doesn't count as a new press.</summary>
    public void Set(int index, bool held)
    {
        var bit = UInt128.One << index;
        if (held == Has(_held, index)) return;
        _held ^= bit;
        if (held) _down |= bit;
        else _up |= bit;
    }

    public void NextFrame()
    {
        _down = 0;
        _up = 0;
    }

    static bool Has(UInt128 set, int index) => (set >> index & 1) != 0;
}
