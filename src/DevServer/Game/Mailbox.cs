using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The commands of the sample game's mail. The table "mail_sources" has all letters there are. The player's table "mail" has those in the
/// mailbox as "letters". Its list "sent" names every letter that ever came, by the number of its text, so that none comes twice.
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

    /// <summary>Brings the letters that answer a command which has succeeded. False if there are none.</summary>
    public static bool Deliver(Player player, string command, Node param)
    {
        if (!player.Has("mail_sources")) return false;          // other contents may do without mail
        bool Answers(Node after) => after.IsTable() && after.Text("command") == command
            && after.AsTable().Keys.All(name => name == "command" || after.Text(name) == param.Text(name));
        bool Fits(Node source) => !source["answered"].IsAny()
            || player["story"]["answers"].Text(param.Text("node")) == source.Text("answered");
        var due = player.FileOf("mail_sources")["letters"].AsArray().FindAll(source => Answers(source["after"]) && Fits(source));
        if (due.Count == 0) return false;

        var letters = LettersOf(player);
        due.RemoveAll(source => player["mail"]["sent"].AsArray().Exists(text => text.AsInt() == source.Int("text")));
        foreach (var source in due) letters.Insert(0, Send(player, source, player.Now / 1000, isRead: false));
        return due.Count > 0;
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

    /// <summary>
    /// The newest letter comes first. A mailbox of an older version, which held each letter many times, is
    /// filled anew like that of a new player.
    /// </summary>
    static List<Node> LettersOf(Player player)
    {
        var mail = player["mail"];
        var sources = player["mail_sources"];
        if (mail["sent"].IsArray()) return mail["letters"].AsArray();

        mail["sent"] = new List<Node>();
        var letters = new List<Node>();
        mail["letters"] = letters;
        var first = sources["letters"].AsArray().Where(static source => source["minutes_old"].IsAny());
        foreach (var source in first.OrderBy(static source => source.Int("minutes_old")))
            letters.Add(Send(player, source, player.LoginTime / 1000 - 60L * source.Int("minutes_old"),
                isRead: letters.Count >= sources.Int("unread")));
        return letters;
    }

    static Node Send(Player player, Node source, long time, bool isRead)
    {
        player["mail"]["sent"].AddOnce(source.Int("text"));
        var letter = new Dictionary<string, Node>(source.AsTable()) { ["id"] = source["text"], ["time"] = time, ["read"] = isRead };
        letter.Remove("after");
        letter.Remove("answered");
        letter.Remove("minutes_old");
        return letter;
    }
}
