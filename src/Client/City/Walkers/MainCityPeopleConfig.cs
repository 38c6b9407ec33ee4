namespace Client.City.Walkers;

/// <summary>
/// The configuration of the decorative walkers, as its JSON file has it. Each walker draws its own values
/// between the limits. Times are in seconds.
/// </summary>
sealed class MainCityPeopleConfig
{
    public List<ModelConfig> walk_people = [];
    public List<SceneConfig> scene = [];
    public float walk_time_lower_limit, walk_time_upper_limit;
    public float stay_time_lower_limit, stay_time_upper_limit;
    public float stay_time_after_sign_action_lower_limit, stay_time_after_sign_action_upper_limit;

    /// <summary>How many states a walker goes through before it heads for a building.</summary>
    public int round_upper_limit, round_lower_limit;

    /// <summary>How often a walker repeats its sign.</summary>
    public int sign_action_lower_limit, sign_action_upper_limit;
}
