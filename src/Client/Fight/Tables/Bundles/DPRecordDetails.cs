namespace ZorvGame;

sealed class DPRecordDetails
{
    [Column(1)] public string prefabPath = "";
    [Column(2)] public int useDependent;
}
