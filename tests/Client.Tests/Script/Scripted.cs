using System.Text;
using Client.Common.Files;
using Client.Script;
using Engine.Objects;
using Testing;

namespace Client.Tests.Script;

/// <summary>Base of tests that install script modules, as a download would, and run a LuaManager on them.</summary>
public abstract class Scripted : Headless
{
    protected static void Store(string module, string text)
    {
        var path = Device.Hold("lua", module.Replace('.', '%').ToLowerInvariant() + ".lua");
        CFileUtil.SaveEncryptLua(Encoding.UTF8.GetBytes(text), path);
    }

    /// <summary>Starts a LuaManager. The modules "MockLua" and "Main" have run when this returns.</summary>
    private protected static LuaManager Start(string mockLua = "", string main = "function Main() end", string name = "Game")
    {
        Store("MockLua", mockLua);
        Store("Main", main);
        return new SceneObject(name).Add<LuaManager>();
    }

    /// <summary>Runs a script in the newest LuaManager's environment, which Eval uses too.</summary>
    protected static void Run(string script) => LuaManager.GameLua!.Run(script, "test.lua");

    protected static string? Eval(string expression) => (string?)LuaManager.GameLua!.Run($"return tostring({expression})", "test.lua")[0];
}
