namespace Engine.Devices;

public enum BatteryStatus { Unknown, Charging, Discharging, NotCharging, Full }

/// <param name="Percent">The charge; -100 if it is unknown or there is no battery.</param>
public readonly record struct Battery(int Percent, BatteryStatus Status)
{
    public static Battery Unknown => new(-100, BatteryStatus.Unknown);
}
