namespace Samples;

/// <summary>The game isn't as a step of the road expects it.</summary>
sealed class RoadException(string claim) : Exception($"It isn't true that {claim}. On the screen: {Sight.Describe()}");
