using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>One line of the story chat. Positions are anchored UI positions.</summary>
sealed class ChatCsvData
{
    [Column(0)] public int Index;
    [Column(1)] public int NamePosX;
    [Column(2)] public int NamePosY;
    [Column(3)] public string NameStr = "";
    [Column(4, Names = eAC_CsvTextInfoCfg)] public int NameStrIndex;
    [Column(5)] public int ChatPosX;
    [Column(6)] public int ChatPosY;
    [Column(7)] public string ChatStr = "";
    [Column(8, Names = eAC_CsvTextInfoCfg)] public int ChatStrIndex;
    [Column(9, Names = eAC_CsvSoundCfg)] public int SoundId;    // -1 is none
    [Column(10)] public int CharacterPosX;
    [Column(11)] public int CharacterPosY;
    [Column(12)] public int AriseDir;                   // the portrait slides in from the right with 0, otherwise from the left
    [Column(13, IsResource = true)] public int CharacterRes;
    [Column(14)] public int PlaySpeed;                  // milliseconds for each character; below 1 it means 100
}
