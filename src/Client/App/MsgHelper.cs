namespace Client.App;

static class MsgHelper
{
    public static string Action(string plugin, string action) => plugin + ":" + action;
}
