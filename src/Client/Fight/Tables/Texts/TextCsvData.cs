namespace ZorvGame;

/// <summary>Where a text id's text lives in the document tables; <see cref="FGDocmData"/> lists the documents and fields.</summary>
sealed class TextCsvData
{
    [Column(0)] public int Index;
    [Column(1)] public int DocIndex;
    [Column(2)] public int FieldIndex;
    [Column(3)] public int TextIndex;
}
