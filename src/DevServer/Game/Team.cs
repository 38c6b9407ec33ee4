using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The sample game's team. The table "team" lists the player's heroes, and in "members" the ids of those who fight, the leader first.
/// </summary>
static class Team
{
    const int EmptyTeam = 121, NoSuchHero = 122, RepeatedHero = 123, UnfitLeader = 124, TooMany = 125;

    /// <summary>The places of a card battle, which scripts find in cards.static.json.</summary>
    const int Places = 5;

    /// <summary>The role that the leader must have, because the battle lets the player steer the first hero of that role.</summary>
    const int LeaderRole = 1;

    /// <summary>Gives every hero a level, whether he is in the team or at home.</summary>
    public static void Train(Player player)
    {
        foreach (var hero in player["team"]["heroes"].AsArray()) hero["level"] = hero.Int("level") + 1;
    }

    /// <summary>
    /// The members without those who aren't among the heroes any more, or null if all are. If the leader is gone, another hero leads.
    /// </summary>
    public static Node? WithoutStrangers(Node team)
    {
        var heroes = team["heroes"].AsArray();
        var members = team["members"].AsArray().ConvertAll(id => heroes.Find(hero => hero["id"].IsSameAs(id)));
        if (members.RemoveAll(static hero => hero is null) == 0) return null;
        var leader = members.Concat(heroes).FirstOrDefault(static hero => hero!.Int("role") == LeaderRole);
        members.Remove(leader);
        if (leader != null) members.Insert(0, leader);
        return members.ConvertAll(static hero => hero!["id"]);
    }

    public static Answer Set(Player player, Node param)
    {
        if (!param["members"].IsArray() || param["members"].AsArray() is not [_, ..] members)
            return Answer.Error(EmptyTeam, "\"members\" must list at least one hero");
        if (members.Count > Places) return Answer.Error(TooMany, $"the team has {members.Count} heroes, but only {Places} places");
        var owned = player["team"]["heroes"].AsArray();
        var heroes = members.ConvertAll(id => owned.Find(hero => id.IsNumber() && hero.Int("id") == id.AsInt()));
        if (heroes.Exists(hero => hero is null)) return Answer.Error(NoSuchHero, "the team has a hero whom the player doesn't own");
        if (heroes.DistinctBy(hero => hero!.Int("id")).Count() < heroes.Count)
            return Answer.Error(RepeatedHero, "the team has a hero twice");
        if (heroes[0]!.Int("role") != LeaderRole) return Answer.Error(UnfitLeader, $"the leader must have the role {LeaderRole}");
        player["team"]["members"] = heroes.ConvertAll(hero => hero!["id"]);
        return Answer.Tables("team");
    }
}
