namespace ZorvGame;

/// <summary>Whether the panels cast the heroes' ultimates by themselves: locked, off or on.</summary>
enum AutoFightEnum { Disabled, Close, Open }
