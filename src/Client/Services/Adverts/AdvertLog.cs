using Engine;

namespace Advertisement;

/// <summary>Writes the log lines of one class of the advert layer, behind that class's name.</summary>
readonly struct AdvertLog(string className)
{
    public const string Channel = "adverts", Colon = " : ";

    public void Info(string text) => Log.Info(Channel, Line(text));

    public void Warning(string text) => Log.Warning(Channel, Line(text));

    public void Error(string text, string separator = Colon) => Log.Error(Channel, Line(text, separator));

    /// <summary>For what healthy runs meet too, such as a network that has no advert to offer.</summary>
    public void RoutineError(string text, string separator = Colon) => Log.RoutineError(Channel, Line(text, separator));

    string Line(string text, string separator = Colon) => $"Advertisement.{className}{separator}{text}";
}
