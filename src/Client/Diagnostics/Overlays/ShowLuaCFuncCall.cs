/*
 * Collects call counts through a listener on LuaEnv that is attached while at least one component
 * is enabled. Each call goes into a dictionary for the current frame and one for the span since
 * the last save. Step moves the frame's counts into the output under the frame number, and the
 * save button in OnGui writes the whole span and starts a new one.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Client.Common.Files;
using Client.Common.Json;
using Client.Resources;
using Engine;
using Engine.Frames;
using Engine.Lua;
using Engine.Objects;
using Engine.UI.Immediate;

namespace Client.Diagnostics.Overlays;

/// <summary>
/// Counts how often scripts call each C# function, and saves the counts as NAME.json in the assets'
/// folder. All components share the counts.
/// </summary>
sealed class ShowLuaCFuncCall : Behaviour
{
    static readonly Dictionary<string, int> lua_func_call_dic = [], lua_func_call_dic_total = [];      // in this frame; since the last save
    // The counts of each frame, by its number.
    static JSONObject out_put_dictionary = new(JSONObject.Type.OBJECT);
    static long last_frame_count, call_total_num;
    static int s_enabledCount;

    string scene_name = "";

    /// <summary>Whether the file also gets each function's calls per frame.</summary>
    [Setting] public bool show_general { get; set; } = true;

    public static void AddNewLuaCallFunc(string name)
    {
        // A direct call while no component is enabled must not count, since no Step would then
        // empty the frame's dictionary.
        if (s_enabledCount == 0) return;
        // The reference points at the name's slot, which a new name gets with 0, so one lookup
        // both adds and counts.
        CollectionsMarshal.GetValueRefOrAddDefault(lua_func_call_dic, name, out _)++;
        CollectionsMarshal.GetValueRefOrAddDefault(lua_func_call_dic_total, name, out _)++;
        call_total_num++;
    }

    protected override void OnEnable()
    {
        // The first component to be enabled attaches the listener and the last to be disabled
        // removes it, so OnEnable and OnDisable must stay paired.
        if (s_enabledCount++ == 0) LuaEnv.CallListener = AddNewLuaCallFunc;
    }

    protected override void OnDisable()
    {
        if (--s_enabledCount == 0) LuaEnv.CallListener = null;
    }

    protected override void Step()
    {
        // The first component to step clears the shared counts, so the others usually stop here;
        // frames without calls get no entry.
        if (lua_func_call_dic.Count == 0) return;
        out_put_dictionary.AddField(Clock.Frame.ToString(CultureInfo.InvariantCulture),
            MostCalledFirst(lua_func_call_dic, static count => new JSONObject(count)));
        lua_func_call_dic.Clear();
    }

    protected override void OnGui()
    {
        if (Gui.Button(new Rect(0, 50, 100, 50), "save")) Save();
        scene_name = Gui.TextField(new Rect(0, 100, 100, 50), scene_name);
    }

    void Save()
    {
        // The name is appended to the folder's path, so separators are refused. They are listed
        // because GetInvalidFileNameChars leaves out '\\' and ':' on Unix.
        if (scene_name.AsSpan().ContainsAny('/', '\\', ':') || scene_name.AsSpan().ContainsAny(Path.GetInvalidFileNameChars()))
        {
            Debuger.LogWarning($"The call counts weren't saved: '{scene_name}' is no plain file name");
            return;
        }
        // Before the first save this counts from frame 0; a second save within one frame gives 0,
        // which both averages check before dividing.
        var frames = Clock.Frame - last_frame_count;
        var json = new JSONObject(JSONObject.Type.OBJECT);
        json.AddField("total", MostCalledFirst(lua_func_call_dic_total, static count => new JSONObject(count)));
        if (show_general) json.AddField("general", MostCalledFirst(lua_func_call_dic_total, PerFrame));
        json.AddField("frame_call", out_put_dictionary);
        // A division of whole numbers: 250 calls in 100 frames give 2, while PerFrame would write
        // 2.50.
        json.AddField("general_func_call", frames == 0 ? 0 : call_total_num / frames);
        CFileUtil.CreateDirectory(AssetUpdateManager.GetAssetPath());
        CFileUtil.SaveFile(AssetUpdateManager.GetAssetPath() + scene_name + ".json", json.print());
        // These are reset together, so that the next file's totals and averages start from the
        // same frame.
        last_frame_count = Clock.Frame;
        call_total_num = 0;
        out_put_dictionary = new JSONObject(JSONObject.Type.OBJECT);
        lua_func_call_dic_total.Clear();

        JSONObject PerFrame(int count) =>
            JSONObject.StringJson((frames == 0 ? 0 : (double)count / frames).ToString("F2", CultureInfo.InvariantCulture));
    }

    static JSONObject MostCalledFirst(Dictionary<string, int> counts, Func<int, JSONObject> value)
    {
        var json = new JSONObject(JSONObject.Type.OBJECT);
        foreach (var (name, count) in counts.OrderByDescending(static entry => entry.Value)) json.AddField(name, value(count));
        return json;
    }
}
