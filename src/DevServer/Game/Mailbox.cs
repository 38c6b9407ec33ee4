using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The commands of the sample game's mail. A player's table "mail" is filled from "mail_sources" when it is first needed.
/// </summary>
static class Mailbox
{
    const int NoSuchLetter = 101, NoGift = 102, GiftNotTaken = 103;

    public static void AddTo(Commands commands)
    {
        commands.Add("mail_list", static (player, _) =>
        {
            LettersOf(player);
            return Answer.Tables("mail");
        });
        commands.Add("mail_read", WithLetter(Read));
        commands.Add("mail_take", WithLetter(Take));
        commands.Add("mail_delete", WithLetter(Delete));
    }

    static Answer Read(Player player, Node letter)
    {
        letter["read"] = true;
        return Answer.Tables("mail");
    }

    /// <summary>A repeated request succeeds but gives nothing, so that a client whose answer was lost can simply ask again.</summary>
    static Answer Take(Player player, Node letter)
    {
        if (!letter["gift"].IsTable()) return Answer.Error(NoGift, "the letter has no gift");
        if (HasGift(letter)) Stocks.Give(player, letter["gift"]);
        letter["taken"] = true;
        return Answer.Tables("mail", "player_info");
    }

    static Answer Delete(Player player, Node letter)
    {
        if (HasGift(letter)) return Answer.Error(GiftNotTaken, "the letter's gift must be taken first");
        LettersOf(player).Remove(letter);
        return Answer.Tables("mail");
    }

    static bool HasGift(Node letter) => letter["gift"].IsTable() && !letter["taken"].IsAny();

    static Func<Player, Node, Answer> WithLetter(Func<Player, Node, Answer> command) => (player, param) =>
        LettersOf(player).Find(letter => letter.Int("id") == param.Int("id")) is { } found
            ? command(player, found)
            : Answer.Error(NoSuchLetter, $"there is no letter {param.Int("id")}");

    /// <summary>The newest letter comes first. One round of the sources is unread; the older letters have been read.</summary>
    static List<Node> LettersOf(Player player)
    {
        var letters = player["mail"]["letters"].AsArray();
        if (player["mail"]["is_filled"].IsAny()) return letters;
        player["mail"]["is_filled"] = true;

        var sources = player["mail_sources"]["letters"].AsArray();
        for (var i = 0; i < player["mail_sources"].Int("count"); i++)
        {
            var minutesOld = 4 + 25 * i + 3 * i * i;
            letters.Add(new Dictionary<string, Node>(sources[i % sources.Count].AsTable())
            {
                ["id"] = i + 1,
                ["time"] = player.LoginTime / 1000 - 60L * minutesOld,
                ["read"] = i >= sources.Count,
            });
        }
        return letters;
    }
}
