using System.Collections;
using Engine.Content;
using Engine.Frames;
using Engine.Lua;
using Engine.Routines;

namespace Samples;

/// <summary>
/// Runs facade.lua, whose pages make calls on real objects and check what they did. A headless run goes through all pages.
/// </summary>
sealed class FacadeShow : WindowShow
{
    protected override void AddClasses(LuaEnv lua) => FacadeShowClasses.AddTo(lua);

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        AssetUpdate.LoadLooks();
        RunScript("facade", ("PagesSource", BuiltIn.Load<TextAsset>("pages")!.Text), ("PlaysAllPages", IsHeadless));
        if (!IsHeadless) yield break;

        var result = Script<LuaTable>("Result");
        var limit = Clock.Time + 120;
        yield return Wait.Until(() => result.Get<bool>("is_done") || Clock.Time > limit);
        Check(result.Get<bool>("is_done") && result.Get<int>("failures") == 0, "every call did what its page expects");
        Sample.End();
    }
}
