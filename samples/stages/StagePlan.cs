using ZorvGame;

namespace Samples;

/// <summary>
/// A battle of the sample game, and how often, in percent, each style of play may win it. Person is the least share of first tries that a
/// person must win. Where that is more than Automatic may win, playing oneself pays.
/// </summary>
sealed record StagePlan(string Name, int MapId, (int Least, int Most) Idle, (int Least, int Most) Automatic, int Person)
{
    public static readonly StagePlan[] All =
    [
        new("1 Landing", 1, (0, 50), (70, 100), 85),
        new("2 Bridge", 11, (0, 2), (60, 100), 85),
        new("3 Reeds", 12, (0, 2), (60, 100), 85),
        new("4 Forest road", 13, (0, 2), (0, 40), 70),
        new("5 Chief's camp", 14, (0, 2), (0, 55), 60),
        new("Expedition", SampleLevels.Camp, (0, 100), (60, 100), 85),
    ];

    public (int Least, int Most) Bounds(PlayStyle style) => style switch
    {
        PlayStyle.Idle => Idle,
        PlayStyle.Automatic => Automatic,
        PlayStyle.Person => (Person, 100),
        _ => (90, 100),
    };

    public StartGamePara Request(int seed)
    {
        var request = MapId == SampleLevels.Camp ? SampleLevels.Expedition() : SampleLevels.Battle(MapId);
        request.seed = seed;
        return request;
    }
}
