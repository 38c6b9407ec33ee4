using System.Numerics;
using Client.Common.Containers;
using Client.Script;
using Engine;
using Engine.Lua;

namespace ZorvGame;

/// <summary>
/// The fight game's calls into the scripts, which collect their functions in the global table "FGCSharpCallLua". A missing function
/// is not called. An error in one is logged and counts as no answer, because a battle that stops halfway can't be left. Main thread only.
/// </summary>
static class FGLua
{
    /// <summary>Each name is also the function's name in the scripts' table.</summary>
    public enum EnumLuaFunction
    {
        FixedUpdate,
        PauseOrResume,
        ForceLeaveMapDestroy,
        EnterFightGame,
        BeginShot,
        StartGame,
        StartEditClient,
        CurShotsOver,
        SetPlayer,
        AddMonster,
        GetCanShowFirstSkillGuide,
        GetAcceRealValue,
        OnBattleMainViewShow,
        TryShowGuide,
        End,
    }

    static readonly Dictionary<EnumLuaFunction, LuaFunction?> _dicLuaFunc = [];
    static readonly Dictionary<string, LuaTable> luaTableDic = [];
    static readonly Dictionary<LuaTable, Dictionary<string, LuaFunction>> luaFunctionDic = [];
    static LuaTable? _FGCSharpCallLuaTable;
    static Random? m_rand;

    /// <summary>The scripts call this once for each environment, after they have defined their table. A second call throws.</summary>
    public static void Init()
    {
        if (LuaManager.Instance is null) return;
        _FGCSharpCallLuaTable = LuaManager.GetLuaTable("FGCSharpCallLua");
        m_rand = new Random();
        if (_dicLuaFunc.Count > 0) throw new InvalidOperationException("FGLua.Init has run already; call it once for each Lua environment");
        foreach (var name in Enum.GetValues<EnumLuaFunction>())
            _dicLuaFunc[name] = _FGCSharpCallLuaTable?.Get<object>(name.ToString()) as LuaFunction;
        NormalLuaCallInit();
    }

    /// <summary>Forgets the tables and functions that were found by their paths.</summary>
    public static void NormalLuaCallInit()
    {
        luaTableDic.Clear();
        luaFunctionDic.Clear();
    }

    public static void OnLuaDestroy()
    {
        KeyMgr.Instance?.Updatefunc = null;
        foreach (var function in _dicLuaFunc.Values) function?.Dispose();
        _dicLuaFunc.Clear();
        _FGCSharpCallLuaTable?.Dispose();
        _FGCSharpCallLuaTable = null;
    }

    /// <summary>A random number from nMin to nMax - 1. It isn't repeatable, so the battle logic must not use it.</summary>
    public static int GetRand(int nMin, int nMax) => (m_rand ??= new Random()).Next(nMin, nMax);

    /// <summary>One of the values at random; the default if there is none.</summary>
    public static T? Pick<T>(IReadOnlyList<T> values)
    {
        if (values.Count == 0) return default;
        return values.Count == 1 ? values[0] : values[GetRand(0, values.Count)];
    }

    // ---- notices

    public static void EnterFightGame() => Call(EnumLuaFunction.EnterFightGame);
    public static void BeginShot() => Call(EnumLuaFunction.BeginShot);
    public static void StartGame() => Call(EnumLuaFunction.StartGame);
    public static void StartEditClient() => Call(EnumLuaFunction.StartEditClient);
    public static void OnBattleMainViewShow() => Call(EnumLuaFunction.OnBattleMainViewShow);
    public static void TryShowGuide() => Call(EnumLuaFunction.TryShowGuide);

    public static void SetPlayer(HeroCsvData csv, int hp, float pos_x, float pos_y, float pos_z) =>
        Call(EnumLuaFunction.SetPlayer, csv, hp, new Vector3(pos_x, pos_y, pos_z));

    public static void AddMonster(MonsterCSV csv, int hp, float pos_x, float pos_y, float pos_z) =>
        Call(EnumLuaFunction.AddMonster, csv, hp, new Vector3(pos_x, pos_y, pos_z));

    // These two never reach the scripts.
    public static void FixedUpdate() { }
    public static void PauseOrResume(bool isPause, bool isForce) { }

    // ---- questions

    public static bool CurShotsOver() => (Ask(EnumLuaFunction.CurShotsOver) ?? 0) != 0;

    public static bool GetCanShowFirstSkillGuide() => (Ask(EnumLuaFunction.GetCanShowFirstSkillGuide) ?? 0) != 0;

    /// <summary>The battle's speed-up factor; 1 when the scripts report none.</summary>
    public static float GetAcceRealValue() => (float)(Ask(EnumLuaFunction.GetAcceRealValue) ?? 1);

    // ---- look-ups by path

    /// <summary>A global table. Null, with an error, if there is none.</summary>
    /// <param name="mulLayerFun">The name has the form "a:b:c", for the table that a:b():c() returns.</param>
    public static LuaTable? GetLuaTable(string className, bool mulLayerFun = false)
    {
        if (luaTableDic.TryGetValue(className, out var table) && table.IsAlive) return table;
        var parts = mulLayerFun ? className.Split(':') : [className];
        table = LuaManager.GetLuaTable(parts[0]);
        var found = 0;
        while (table != null && ++found < parts.Length)
            table = (table.Get<object>(parts[found]) as LuaFunction)?.Call(table).FirstOrDefault() as LuaTable;
        if (table != null)
        {
            luaTableDic[className] = table;
            return table;
        }
        if (mulLayerFun) Debuger.LogError("GetLuaTable", "Lua中不存{0} table", parts[found]);
        else Debuger.LogError("DoLuaFun", "Lua中不存{0}类", className);
        return null;
    }

    /// <summary>Null, with an error, if the table has no such function.</summary>
    public static LuaFunction? GetLuaFun(LuaTable luaTable, string functionName)
    {
        var known = luaFunctionDic.GetOrCreate(luaTable);
        if (known.TryGetValue(functionName, out var function) && function.IsAlive) return function;
        if (luaTable.Get<object>(functionName) is LuaFunction found)
        {
            known[functionName] = found;
            return found;
        }
        Debuger.LogError("DoLuaFun", "Lua中 不存{0}函数", functionName);
        return null;
    }

    static LuaFunction? Find(EnumLuaFunction name) =>
        _dicLuaFunc.TryGetValue(name, out var function) && function?.CanBeUsed() == true ? function : null;

    static void Call(EnumLuaFunction name, params ReadOnlySpan<object?> arguments)
    {
        try
        {
            Find(name)?.Call(arguments);
        }
        catch (LuaException error)
        {
            LogFailure(name, error);
        }
    }

    static void LogFailure(EnumLuaFunction name, LuaException error) => Log.Error("lua", $"FGCSharpCallLua.{name} failed", error);

    /// <summary>
    /// The first result as a number, with true as 1 and false as 0. Null without a function, or for a result that is neither.
    /// </summary>
    static double? Ask(EnumLuaFunction name)
    {
        if (Find(name) is not { } function) return null;
        using var call = new LuaCall(function);
        try
        {
            call.Run(1);
        }
        catch (LuaException error)
        {
            LogFailure(name, error);
            return null;
        }
        if (call.IsNil(1)) return null;
        if (call.Is<double>(1)) return call.Get<double>(1);
        if (call.Is<bool>(1)) return call.Get<bool>(1) ? 1 : 0;
        var text = call.Get<object>(1) as string;
        if (bool.TryParse(text, out var answer)) return answer ? 1 : 0;
        return double.TryParse(text, System.Globalization.CultureInfo.InvariantCulture, out var number) ? number : null;
    }
}
