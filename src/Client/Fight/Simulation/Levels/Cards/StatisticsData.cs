namespace ZorvGame;

/// <summary>What a hero has dealt, taken and cured in a card battle.</summary>
record struct StatisticsData(int CauseDamage, int Sustain, int Cure);
