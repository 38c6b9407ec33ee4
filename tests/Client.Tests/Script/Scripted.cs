using System.Text;
using Client.Common.Files;
using Client.Resources;
using Client.Script;
using Engine.Objects;
using Testing;

namespace Client.Tests.Script;

/// <summary>A test that puts script modules on the device, as a download would, and runs a host on them.</summary>
public abstract class Scripted : Headless
{
    protected static void Store(string module, string text)
    {
        var path = AssetUpdateManager.GetAssetFullName("lua", module.Replace('.', '%').ToLowerInvariant() + ".lua");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        CFileUtil.SaveEncryptLua(Encoding.UTF8.GetBytes(text), path);
    }

    /// <summary>The modules "MockLua" and "Main" have run when it returns.</summary>
    private protected static LuaManager Start(string mockLua = "", string main = "function Main() end", string name = "Game")
    {
        Store("MockLua", mockLua);
        Store("Main", main);
        return new SceneObject(name).Add<LuaManager>();
    }

    /// <summary>In the newest host, as the next one.</summary>
    protected static void Run(string script) => LuaManager.GameLua!.Run(script, "test.lua");

    protected static string? Eval(string expression) => (string?)LuaManager.GameLua!.Run($"return tostring({expression})", "test.lua")[0];
}
