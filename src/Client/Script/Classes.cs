using Client.App;
using Client.Common;
using Client.Common.Files;
using Client.UI.Kit;
using Engine.Lua;

namespace Client.Script;

/// All that scripts see of the client: a line for each folder, whose own list stands in it.
static class Classes
{
    public static void AddAll(LuaEnv env)
    {
        AppClasses.AddTo(env);
        HelperClasses.AddTo(env);
        FileClasses.AddTo(env);
        KitClasses.AddTo(env);
        ScriptClasses.AddTo(env);
    }
}
