using ZorvGame;
using static ZorvGame.eAllCSV;

namespace Packer.Fight;

/// <summary>Checks that every number above 0 that names a row of another table finds that row.</summary>
sealed class ReferenceChecks(IReadOnlyDictionary<eAllCSV, SourceTable> tables, Mistakes mistakes)
{
    readonly Dictionary<(eAllCSV Table, int Width), HashSet<string>> _keys = [];

    public void Run()
    {
        foreach (var table in tables.Values)
            foreach (var column in table.Layout.Columns.Where(column => column.Declaration.Names != eAC_None))
                foreach (var row in table.Rows)
                    foreach (var id in row.Numbers(column.Name))
                        Require(row, column.Name, column.Declaration.Names, id, column.Declaration.InOwnStage);

        foreach (var hero in tables[eAC_CsvPlayerCfg].Rows)
        {
            Require(hero, "Id", eAC_CsvPlayerLevelPropCfg, hero.Number("Id"));
            Require(hero, "Id", eAC_CsvPlayerInitSkillCfg, hero.Number("Id"));
        }
        foreach (var row in tables[eAC_CsvPlayerInitSkillCfg].SoundRows)
        {
            // Rows of the two buff types name no skill: their id only tells them apart.
            var type = (PlayerInitSkillType)row.Number("SkillType");
            if (type is not (PlayerInitSkillType.BuffAddWithBorn or PlayerInitSkillType.BuffAddWithStartFight))
                Require(row, "nSkillId", type == PlayerInitSkillType.AttrSkill ? eAC_CsvAttrSkillCfg : eAC_CsvSkillCfg,
                    row.Number("nSkillId"));
        }
        foreach (var skill in tables[eAC_CsvSkillCfg].Rows) RequireDataOfEachLevel(skill);
    }

    /// <summary>Reports only the first missing level, since a mistyped MaxLevel would otherwise flood the report.</summary>
    void RequireDataOfEachLevel(SourceRow skill)
    {
        if (skill.Numbers("SkillLv") is not [> 0 and var first, ..]) return;
        for (var level = 0; level < skill.Number("MaxLevel"); level++)
            if (!Require(skill, "SkillLv", eAC_CsvSkillDataCfg, first + level)) return;
    }

    bool Require(SourceRow row, string column, eAllCSV target, int id, bool inOwnStage = false)
    {
        if (id <= 0 || (inOwnStage ? KeysOf(target, 2).Contains($"{row.Cells[0]},{id}") : KeysOf(target, 1).Contains(id.ToIntString())))
            return true;
        mistakes.Add(row, column, $"there is no {NounOf(target)} {id}" + (inOwnStage ? $" in stage {row.Cells[0]}" : ""));
        return false;
    }

    HashSet<string> KeysOf(eAllCSV table, int width)
    {
        if (_keys.TryGetValue((table, width), out var keys)) return keys;
        keys = [.. tables[table].Rows.Select(row => string.Join(',', row.Cells[..width]))];
        _keys[(table, width)] = keys;
        return keys;
    }

    string NounOf(eAllCSV table) => table switch
    {
        eAC_CsvSceneCfg => "scene",
        eAC_CsvMonsterCfg => "monster",
        eAC_CsvMonsterAICfg => "monster AI",
        eAC_ExpeditionMonster => "expedition monster",
        eAC_CsvGameEventCfg => "event",
        eAC_CsvPlayerLevelPropCfg => "row of levels for hero",
        eAC_CsvPlayerInitSkillCfg => "initial skill for hero",
        eAC_CsvSkillCfg => "skill",
        eAC_CsvAttrSkillCfg => "attribute skill",
        eAC_CsvSkillShowCfg => "skill show",
        eAC_CsvSkillDataCfg => "skill data",
        eAC_CsvStdImpactCfg => "impact",
        eAC_CsvEffectCfg => "effect",
        eAC_CsvSoundCfg => "sound",
        eAC_CsvTextureCfg => "texture",
        eAC_CsvTextInfoCfg => "text",
        _ => $"{tables[table].Name} row",
    };
}
