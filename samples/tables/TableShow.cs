using Client.Data;
using Client.Net.Http;

namespace Samples;

/// <summary>What the script of the scene "tables" can't do by itself: the rules of the game are for compiled code.</summary>
static class TableShow
{
    /// <summary>The sample server's, without a path.</summary>
    public static string WebAddress => new Uri(NetHttp.s_ip_url).GetLeftPart(UriPartial.Authority);

    public static string TellSkill(int id)
    {
        GameData.InitData();
        return GameData.GetCardSkillQuendByID(id) is { } skill
            ? $"a is {string.Join(" and ", skill.a)}, combo {skill.combo}, its main effect has t {skill.p.t} and d.a1 "
                + $"{string.Join(" ", skill.p.d.a1.Select(pair => string.Join('/', pair.list)))}"
            : "isn't in the table";
    }
}
