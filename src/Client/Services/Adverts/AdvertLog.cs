using Engine;

namespace Advertisement;

/// <summary>Writes the log lines of one class of the advert layer, behind that class's name.</summary>
readonly struct AdvertLog(string className)
{
    public const string Channel = "adverts";

    public void Info(string text) => Log.Info(Channel, Line(text));

    public void Warning(string text) => Log.Warning(Channel, Line(text));

    public void Error(string text) => Log.Error(Channel, Line(text));

    /// <summary>For what healthy runs meet too, such as a network that has no advert to offer.</summary>
    public void RoutineError(string text) => Log.RoutineError(Channel, Line(text));

    string Line(string text) => $"Advertisement.{className} : {text}";
}
