/*
 * Holds one named parameter as both a number and a text.
 */
namespace ZorvGame;

sealed class SystemParam
{
    [Column(0)] public string strParamName = "";
    [Column(1)] public int nNumValue;
    [Column(2)] public string strStrValue = "";
}
