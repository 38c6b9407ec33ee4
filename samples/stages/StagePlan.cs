using ZorvGame;

namespace Samples;

/// <summary>A battle of the sample game, and how often, in percent, each style of play may win it.</summary>
sealed record StagePlan(string Name, int MapId, (int Least, int Most) Idle, (int Least, int Most) Automatic)
{
    public static readonly StagePlan[] All =
    [
        new("1 Landing", 1, (0, 50), (70, 100)),
        new("2 Bridge", 11, (0, 0), (60, 100)),
        new("3 Reeds", 12, (0, 0), (60, 100)),
        new("4 Forest road", 13, (0, 0), (0, 40)),
        new("5 Chief's camp", 14, (0, 0), (0, 75)),
        new("Expedition", SampleLevels.Camp, (0, 100), (60, 100)),
    ];

    public (int Least, int Most) Bounds(PlayStyle style) =>
        style switch { PlayStyle.Idle => Idle, PlayStyle.Automatic => Automatic, _ => (90, 100) };

    public StartGamePara Request(int seed)
    {
        var request = MapId == SampleLevels.Camp ? SampleLevels.Expedition() : SampleLevels.Battle(MapId);
        request.seed = seed;
        return request;
    }
}
