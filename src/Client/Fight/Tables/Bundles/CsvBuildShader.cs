namespace ZorvGame;

/// <summary>The shaders that go into a build; a record of the packing tools.</summary>
sealed class CsvBuildShader() : ListedTable<string, BuildShaderData>(RepeatedKey.Replace)
{
    public Dictionary<string, BuildShaderData> m_map => Rows;
    public List<BuildShaderData> m_list => AllRows;

    public static CsvBuildShader CreateCSV() => new();

    public void AddData(BuildShaderData row) => Add(row);

    public void RemoveData(BuildShaderData row)
    {
        Rows.Remove(row.ShaderPath);
        AllRows.Remove(row);
    }
}
