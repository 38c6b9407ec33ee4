using TinyJSON;

namespace DevServer.Game;

/// <summary>The player's wood, stone and gold, which are in the table "player_info". Amounts are a table by resource.</summary>
static class Stocks
{
    public static void Give(Player player, Node gains)
    {
        var owned = player["player_info"];
        foreach (var (resource, amount) in gains.AsTable()) owned[resource] = owned.Int(resource) + amount.AsInt();
    }

    public static void Give(Player player, string resource, int amount) =>
        Give(player, new Dictionary<string, Node> { [resource] = amount });

    /// <summary>Takes all of the cost and returns null, or takes nothing and returns what is missing.</summary>
    public static string? Pay(Player player, Node cost)
    {
        var owned = player["player_info"];
        foreach (var (resource, amount) in cost.AsTable())
            if (owned.Int(resource) < amount.AsInt())
                return $"it costs {amount.AsInt()} {resource}, and player_info has {owned.Int(resource)}";
        foreach (var (resource, amount) in cost.AsTable()) owned[resource] = owned.Int(resource) - amount.AsInt();
        return null;
    }
}
