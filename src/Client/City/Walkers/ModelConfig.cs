namespace Client.City.Walkers;

/// <summary>A kind of walker.</summary>
sealed class ModelConfig
{
    public int id;

    /// <summary>Template names. Only the first is loaded, so each of the others must be the first of another kind.</summary>
    public List<string> model_list = [];

    public float speed_lower_limit, speed_upper_limit;

    /// <summary>Played when the walker is tapped.</summary>
    public string sound_name = "";

    /// <summary>A new random factor between the limits at each read.</summary>
    public float speed => CityRandom.Between(speed_lower_limit, speed_upper_limit);
}
