/*
 * Holds one scene event row, which CsvSceneEventCfg keys by Id.
 */
namespace ZorvGame;

sealed class SceneEventCSV
{
    [Column(0)] public int Id;
    [Column(1)] public string GameName = "";
    [Column(2)] public int Type;
    [Column(3)] public string Para = "";
}
