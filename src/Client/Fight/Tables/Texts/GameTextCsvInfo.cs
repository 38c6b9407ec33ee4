/*
 * One text, which CsvTextCfg finds by nTextId or by strid.
 */
namespace ZorvGame;

sealed class GameTextCsvInfo
{
    [Column(0)] public int nTextId;
    [Column(1)] public string strid = "";
    [Column(2)] public string text = "";
}
