using System.Collections;
using Client.App;
using Client.Script;
using Engine;
using Engine.Frames;
using Engine.Routines;

namespace Samples;

/// <summary>
/// Downloads sample modules and runs them in the real GameMain. They show what they can do;
/// then the client reloads many times and tells the memory in use, which must level off.
/// </summary>
sealed class ScriptsShow : GameShow
{
    const int Reloads = 20;

    string? _answer;
    int _starts;

    protected override void TellLog(LogLine line)
    {
        if (line.Channel == "lua" || line.Text.Contains(nameof(LuaManager))) News.Tell(line.Text.Split('\n')[0]);
    }

    protected override IEnumerator Play()
    {
        yield return _starts == 0 ? AssetUpdate.Run() : null;
        SceneObject.Add<LuaManager>();
        MsgManager.Broadcast("system:loadingover");
        if (_starts++ == 0)
        {
            MsgManager.AddListener("scripts:answer", (Hashtable table) => _answer = (string?)table["str"]);
            MsgManager.Broadcast("scripts:question", new Hashtable { ["text"] = "What can you do?" });
            var end = Clock.RealTime + 10;
            yield return Wait.Until(() => _answer != null || Clock.RealTime > end);
            News.Tell($"The scripts answer: {_answer ?? "nothing"}");
            if (_answer == null)
            {
                Host.Quit(1);
                yield break;
            }
        }
        else News.Tell($"Reload {_starts - 1}: the scripts use {LuaManager.GetLuaMem()} KB, the program {Environment.WorkingSet >> 20} MB");
        yield return null;
        if (_starts <= Reloads) MsgManager.Broadcast("system:reload");
        else Sample.End();
    }
}
