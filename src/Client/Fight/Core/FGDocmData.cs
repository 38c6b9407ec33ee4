using System.Globalization;
using Client.Common.Containers;
using Client.Data;
using Client.Script;
using Engine;
using Engine.Lua;

namespace ZorvGame;

/// <summary>Looks up the fight game's texts in the document tables, through the scripts. Main thread only.</summary>
static class FGDocmData
{
    /// <summary>Text ids for <see cref="GetLabelByCfg"/>.</summary>
    public enum CommonLabelText
    {
        EnemyArrive = 1000,
        TapScreenToFight = 1001,
        BossIncoming = 1002,
        GetNewHero = 1006,
        TapScreenToContinue = 1007,
        UnLockAutoFight = 1049,
        UnLockAcceX2 = 1050,
        UnLockAcceX3 = 1051,
        Auto = 1052,
        Manual = 1053,
        AccelerateOne = 1054,
        AccelerateTwo = 1055,
        AccelerateThree = 1056,
        SLGBuildingBattleNameLeft = 1063,
        SLGBuildingBattleNameRight = 1064,
        SLGBuildingBattleVictory = 1065,
        SLGBuildingBattleDefeated = 1066,
        BossSkillComing = 1067,
    }

    /// <summary>A document's cache is emptied when it has this many texts and needs another.</summary>
    const int MAX_NUM = 50;

    static readonly string[] DocList = ["doc_fightgame", "doc_guider", "doc_expedition_stage", "doc_skill_effect"];
    static readonly string[] FieldList = ["name", "content", "title"];
    static readonly Dictionary<string, Dictionary<(int Id, string Field), string?>> _docDataDict = [];
    static LuaFunction? _getLabelLuaFunc;

    /// <summary>The standalone fight scene runs without the game's scripts.</summary>
    static bool IsFightScene => Client.Inst() is { isFightScene: true };

    /// <summary>Forgets the script function and all cached texts.</summary>
    public static void Init()
    {
        _getLabelLuaFunc?.Dispose();
        _getLabelLuaFunc = null;
        _docDataDict.Clear();
    }

    /// <summary>Whether the scripts can be asked for texts.</summary>
    public static bool InitLuaFunction()
    {
        if (IsFightScene || LuaManager.GameLua == null) return false;
        if (_getLabelLuaFunc?.CanBeUsed() == true) return true;
        // After a reload, the old function and its texts belong to a closed environment and perhaps to another language.
        Init();
        using var documents = LuaManager.GetLuaTable("DataDocm");
        _getLabelLuaFunc = documents?.Get<object>("GetFieldCustom") as LuaFunction;
        return _getLabelLuaFunc != null;
    }

    /// <summary>Null for an index that names no document or field.</summary>
    public static string? GetLabel(int docIndex, int fieldIndex, int textId) =>
        (uint)docIndex < DocList.Length && (uint)fieldIndex < FieldList.Length
            ? GetLabel(DocList[docIndex], FieldList[fieldIndex], textId)
            : null;

    /// <summary>Returns a cached text, or the empty text while the scripts aren't running.</summary>
    public static string? GetLabel(string docName, string fieldName, int textId)
    {
        if (!InitLuaFunction()) return "";
        var cache = _docDataDict.GetOrCreate(docName);
        if (cache.TryGetValue((textId, fieldName), out var text)) return text;
        text = GetLabelFromLua(docName, textId, fieldName);
        if (cache.Count >= MAX_NUM) cache.Clear();
        cache[(textId, fieldName)] = text;
        return text;
    }

    /// <summary>Asks the scripts without using the cache. An error in them is logged, and gives the empty text.</summary>
    public static string? GetLabelFromLua(string docName, int textId, string fieldName)
    {
        if (!InitLuaFunction()) return "";
        using var call = new LuaCall(_getLabelLuaFunc!);
        call.Push(docName);
        call.Push(textId);
        call.Push(fieldName);
        call.Push(true);
        try
        {
            call.Run(1);
            return call.Get<string?>(1);
        }
        catch (LuaException error)
        {
            Log.Error("lua", $"DataDocm.GetFieldCustom failed for the row {textId} of {docName}", error);
            return "";
        }
    }

    public static string? GetLabelForce(string docName, string fieldName, int textId) => GetLabelFromLua(docName, textId, fieldName);

    /// <summary>The text of a row of the text-info table; null without that row.</summary>
    public static string? GetLabelByCfg(int id) =>
        CsvMgr.Instance.GetCsv<CsvTextInfoCfg>(eAllCSV.eAC_CsvTextInfoCfg).GetData(id) is { } row
            ? GetLabel(row.DocIndex, row.FieldIndex, row.TextIndex)
            : null;

    public static string? GetLabelByBuffEffect(int id) => GetLabel("doc_skill_effect", "name", id);

    /// <summary>The text with STRING0, STRING1 and so on replaced by the parameters, in which each "%%" is doubled.</summary>
    public static string GetEscLabel(int docIndex, int fieldIndex, int textId, params object?[] parameters) =>
        DocmData.FillSlots(GetLabel(docIndex, fieldIndex, textId) ?? "",
            Array.ConvertAll(parameters, static value => Convert.ToString(value, CultureInfo.InvariantCulture)?.Replace("%%", "%%%%")));
}
